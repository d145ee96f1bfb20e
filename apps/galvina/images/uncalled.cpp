#include "apps/galvina/images/uncalled.h"

#include "apps/galvina/images/image_types.h"

namespace galvina {

bool is_Decoder_Support(const QString& path)
{
    return is_Encoder_Support(path); // the same formats are read and written
}

} // namespace galvina
