// What all dialogs of the photo organizer share: heading, row of buttons, Esc, language, and a memory of their place
// and values.
//
//   class ResizeDialog : public Dialog {
//       ResizeDialog(TFullOptions& options, QWidget* owner) : Dialog(options, u"Form_Resize"_s, u"Resize"_s, owner)
//       {
//           setHeading(u"Resize Images"_s, {}, u"resize"_s);
//           body().addWidget(width_);
//           keep(u"Width"_s, *width_);
//           addAcceptButton(u"Start"_s);
//           addCancelButton();
//       }
//   };
//   if (ResizeDialog dialog(options, this); dialog.run()) ...
#pragma once

#include "apps/galvina/settings/options.h"

#include <QDialog>

#include <functional>
#include <vector>

class QAbstractButton;
class QComboBox;
class QHBoxLayout;
class QLabel;
class QLineEdit;
class QSpinBox;
class QTabWidget;
class QVBoxLayout;

namespace galvina {

class Dialog : public QDialog {
public:
    // `name` is the dialog's section in the settings file. Captions are given in English.
    Dialog(TFullOptions& options, const QString& name, const QString& title, QWidget* owner);

    bool run(); // modally; true = accepted
    void done(int result) override;
    void setVisible(bool visible) override;

protected:
    TFullOptions& options() const { return options_; }
    QVBoxLayout& body() const { return *body_; }

    void setHeading(const QString& heading, const QString& description = {}, const QString& drawing = {});

    // From left to right, at the right end of the row.
    QPushButton* addButton(const QString& caption, const std::function<void()>& action);
    QPushButton*
    addAcceptButton(const QString& caption = u"OK"_s); // Enter presses it; override accept() to check first
    QPushButton* addCancelButton(const QString& caption = u"Cancel"_s);

    // The control takes the value stored under the key, if there is one, and its value is stored when the dialog
    // closes, however it does. So set the default first.
    void keep(const QString& key, QAbstractButton& ticked);
    void keep(const QString& key, QLineEdit& text);
    void keep(const QString& key, QSpinBox& number);
    void keep(const QString& key, QComboBox& box); // its text if it is editable, else the index
    void keep(const QString& key, QTabWidget& page);

    void keepOverwriteMode(QComboBox& box); // what happens to files that exist

    // For other values: load in the constructor, save here. Runs when the dialog closes, in the same write.
    virtual void Options_Save() {}
    template <class Value>
    Value loadValue(const QString& key, const Value& otherwise) const
    {
        return options_.LoadValue(objectName(), key, otherwise);
    }
    template <class Value>
    void saveValue(const QString& key, const Value& value)
    {
        options_.SaveValue(objectName(), key, value);
    }

private:
    void restorePlace();

    TFullOptions& options_;
    QWidget* band_;
    QLabel* picture_;
    QLabel* heading_;
    QLabel* description_;
    QVBoxLayout* body_;
    QHBoxLayout* buttons_;
    std::vector<std::function<void()>> savers_;
    bool wasShown_ = false;
};

} // namespace galvina
