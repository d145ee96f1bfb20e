// Key expressions of indexes: from a row's bytes to the key's bytes, whose byte order is the order of the values.
#pragma once

#include "platform/tables/layout.h"

#include <QByteArray>

#include <initializer_list>
#include <memory>
#include <optional>
#include <vector>

namespace tables {

class KeyValue;

class KeyExpression {
public:
    // Nothing when the expression cannot be read or names a field that the file does not have.
    static std::optional<KeyExpression> parse(const char* expression, const Structure& structure);

    int width() const { return width_; }
    int decimals() const { return decimals_; }         // of a numeric key, as the index header has it
    void write(const char* rowBytes, char* key) const; // `key` has room for width() bytes
    QByteArray of(const char* rowBytes) const;

    // The beginning of a key that starts with these values; texts are padded to their part's width.
    QByteArray beginning(std::initializer_list<KeyValue> values) const;

    const QByteArray& expression() const { return expression_; } // as it stands in the index header

private:
    struct Part;
    class Parser;
    std::shared_ptr<const std::vector<Part>> parts_;
    QByteArray expression_;
    int width_ = 0;
    int decimals_ = 0;
};

} // namespace tables
