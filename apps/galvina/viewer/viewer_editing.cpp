// The commands of the viewer that change the image or its file.
#include "apps/galvina/batch/batch_actions.h"
#include "apps/galvina/colours/colour_dialogs.h"
#include "apps/galvina/dialogs/target_file.h"
#include "apps/galvina/file_commands/clipboard.h"
#include "apps/galvina/file_commands/file_commands.h"
#include "apps/galvina/files/file_operations.h"
#include "apps/galvina/language/messages.h"
#include "apps/galvina/main_window/main_window.h"
#include "apps/galvina/tag_panel/tag_editor.h"
#include "apps/galvina/viewer/viewer.h"

#include <QFileInfo>

namespace galvina {

void TForm_ViewerFull::connectEditing()
{
    handle(actions_.mode_Viewer, [this] { setSelecting(false); });
    handle(actions_.mode_Grid, [this] { setSelecting(true); });
    handle(actions_.mod_Crop, [this] { crop(); });
    handle(actions_.mod_Rotate_Right, [this] { turn(Angle::Right); });
    handle(actions_.mod_Rot_Left, [this] { turn(Angle::Left); });
    handle(actions_.mod_Flip_Vertical, [this] { turn(Angle::FlipVertical); });
    handle(actions_.mod_Flip_Horizontal, [this] { turn(Angle::FlipHorizontal); });
    handle(actions_.mod_Brigthness, [this] { adjustColours(TForm_ed_Brightness(main_.options(), this)); });
    handle(actions_.mod_HueSaturation, [this] { adjustColours(TForm_ed_HueSaturation(main_.options(), this)); });
    handle(actions_.mod_Colorize, [this] { adjustColours(TForm_ed_Colorize(main_.options(), this)); });
    handle(actions_.mod_Resize_Image, [this] { resizeFile(); });
    handle(actions_.viewer_file_SaveAs, [this] { saveAs(); });
    handle(actions_.act_edit_CopyImage, [this] { copyToClipboard(view_->image()); });
    handle(actions_.act_edit_Copy_to_Folder, [this] { transferFile(Transfer::Copy); });
    handle(actions_.act_Edit_Move_to_Folder, [this] { transferFile(Transfer::Move); });
    handle(actions_.act_Edit_TagEditor, [this] { editFileTags(); });
}

void TForm_ViewerFull::enableCommands()
{
    const ViewerActions& all = actions_;
    for (QAction* edit :
         {all.mode_Grid, all.mod_Rotate_Right, all.mod_Rot_Left, all.mod_Flip_Vertical, all.mod_Flip_Horizontal,
          all.mod_Brigthness, all.mod_HueSaturation, all.mod_Colorize, all.mod_Resize_Image, all.viewer_file_SaveAs})
        edit->setEnabled(image_ && !image_->isDamaged());
    all.act_edit_CopyImage->setEnabled(image_.has_value());
    all.act_Edit_TagEditor->setEnabled(image_.has_value());
    all.mod_Crop->setEnabled(view_->selection().has_value());
}

void TForm_ViewerFull::setSelecting(bool selecting)
{
    (selecting ? actions_.mode_Grid : actions_.mode_Viewer)->setChecked(true);
    if (selecting)
        view_->Selection_Make({{}, view_->maximumViewportSize()});
    else
        view_->Selection_Clear();
    enableCommands();
    Statics();
}

void TForm_ViewerFull::turn(Orientation turn)
{
    const QSize before = image_->pixels().size();
    image_->turn(turn);
    view_->setImage(image_->pixels());
    if (const std::optional<QRect> part = view_->selection())
        view_->Selection_Make(turn.applied(*part, before));
    Statics();
}

void TForm_ViewerFull::crop()
{
    image_->setPixels(image_->pixels().copy(view_->selection().value()));
    view_->setImage(image_->pixels());
    setSelecting(false);
}

void TForm_ViewerFull::adjustColours(ColourDialog&& dialog)
{
    dialog.Setup_form(image_->pixels(), [this](const QImage& preview) { view_->setImage(preview); });
    if (dialog.run())
        image_->setPixels(dialog.adjusted());
    view_->setImage(image_->pixels());
}

void TForm_ViewerFull::editFileTags()
{
    editTags(main_, this, image_->path(), {image_->path()});
}

void TForm_ViewerFull::resizeFile()
{
    resizeImages(main_, this, {image_->path()});
    if (!image_->isChanged())
        View_File(); // else a later change would be saved in the old size
}

void TForm_ViewerFull::transferFile(Transfer how)
{
    const QString path = GetImage_Curent();
    const QString folder = QFileInfo(path).absolutePath();
    if (how == Transfer::Copy)
        return transferToChosenFolder(main_, this, u"Copy"_s, how, {path}, folder);
    const Changes changes = Check_for_Save(); // a move leaves the image
    if (changes == Changes::Failed)
        return;
    transferToChosenFolder(main_, this, u"Move"_s, how, {path}, folder);
    if (!QFileInfo::exists(path)) {
        files_.removeAt(CurrentIndex);
        if (files_.isEmpty())
            return QTimer::singleShot(0, this, &QWidget::close);
        CurrentIndex %= files_.size();
    } else if (changes == Changes::None) {
        return;
    }
    View_File();
}

TForm_ViewerFull::Changes TForm_ViewerFull::Check_for_Save()
{
    if (!image_ || !image_->isChanged())
        return Changes::None;
    if (askQuestion(u"Save Changes?"_s, {u"OK"_s, u"Cancel"_s}) != 1 || Save_Curent_Image())
        return Changes::Left;
    actions_.act_view_SlideShow->setChecked(false);
    return Changes::Failed;
}

bool TForm_ViewerFull::Save_Curent_Image()
{
    if (image_->savesLosslessly())
        showInformation(u"Jpeg Lossless Transform"_s);
    QString reason;
    if (!image_->save(&reason)) {
        showNotSaved(image_->path(), reason);
        return false;
    }
    filesChanged_ = true;
    return true;
}

void TForm_ViewerFull::saveAs()
{
    const auto target = chooseTargetFile(u"Save Image as..."_s, image_->path());
    if (!target)
        return;
    if (sameFile(target->path, image_->path())) {
        if (Save_Curent_Image())
            View_File();
    } else if (savePicture(*target, std::bind_front(&OpenImage::saveAs, &*image_))) {
        filesChanged_ = true;
    }
}

} // namespace galvina
