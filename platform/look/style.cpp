#include "platform/look/style.h"

#include "platform/look/fonts.h"
#include "platform/look/palette.h"
#include "platform/text/literals.h"

#include <QAbstractButton>
#include <QApplication>
#include <QPainter>
#include <QPainterPath>
#include <QProxyStyle>
#include <QStyleFactory>
#include <QStyleOption>
#include <QToolTip>

namespace windows {

namespace {

constexpr double corner = 3;

QPalette suitePalette()
{
    const QColor text = colour(black);
    const QColor faint = QColor(0x8a, 0x93, 0xa1);
    QPalette palette(text, colour(windowGround), Qt::white, borderColour(), borderColour().darker(115), text, Qt::white,
                     Qt::white, colour(windowGround));
    palette.setColor(QPalette::Button, QColor(0xfb, 0xfc, 0xfd));
    palette.setColor(QPalette::AlternateBase, colour(windowGround));
    palette.setColor(QPalette::Highlight, accentColour());
    palette.setColor(QPalette::HighlightedText, Qt::white);
    palette.setColor(QPalette::ToolTipBase, Qt::white);
    palette.setColor(QPalette::ToolTipText, text);
    palette.setColor(QPalette::Link, accentColour());
    palette.setColor(QPalette::PlaceholderText, faint);
    for (const QPalette::ColorRole role : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText})
        palette.setColor(QPalette::Disabled, role, faint);
    palette.setColor(QPalette::Disabled, QPalette::Base, colour(windowGround));
    palette.setColor(QPalette::Disabled, QPalette::Highlight, borderColour());
    return palette;
}

void panel(QPainter& painter, const QRectF& rect, const QColor& ground, const QColor& border, double line = 1)
{
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setBrush(ground);
    painter.setPen(QPen(border, line));
    const double half = line / 2;
    painter.drawRoundedRect(rect.adjusted(half, half, -half, -half), corner, corner);
    painter.restore();
}

class SuiteStyle : public QProxyStyle {
public:
    SuiteStyle() : QProxyStyle(QStyleFactory::create(u"Fusion"_s)) {}

    void drawPrimitive(PrimitiveElement element, const QStyleOption* option, QPainter* painter,
                       const QWidget* widget) const override
    {
        const bool enabled = option->state & State_Enabled;
        const bool focus = enabled && option->state & State_HasFocus;
        const QColor border = focus ? accentColour() : borderColour();
        const QRectF rect = option->rect;
        switch (element) {
        case PE_PanelLineEdit: {
            const auto* frame = qstyleoption_cast<const QStyleOptionFrame*>(option);
            if (frame && frame->lineWidth > 0)
                panel(*painter, rect, option->palette.color(QPalette::Base), border, focus ? 2 : 1);
            else
                painter->fillRect(option->rect, option->palette.color(QPalette::Base));
            return;
        }
        case PE_FrameLineEdit: // part of the panel, except around a drop-down field that can be typed in
            if (widget && (widget->inherits("QComboBox") || widget->inherits("QDateTimeEdit")))
                panel(*painter, rect, option->palette.color(QPalette::Base), border, focus ? 2 : 1);
            return;
        case PE_PanelScrollAreaCorner: return; // between two scroll bars lies the ground
        case PE_PanelButtonCommand: {
            QColor ground = option->palette.color(QPalette::Button);
            if (option->state & (State_Sunken | State_On))
                ground = ground.darker(112);
            else if (enabled && option->state & State_MouseOver)
                ground = ground.lightness() > 240 ? QColor(0xe9, 0xf0, 0xfc) : ground.lighter(112);
            const auto* button = qstyleoption_cast<const QStyleOptionButton*>(option);
            const bool isDefault = enabled && button && button->features & QStyleOptionButton::DefaultButton;
            panel(*painter, rect, ground, isDefault ? accentColour() : border, focus ? 2 : 1);
            return;
        }
        case PE_FrameFocusRect:
            if (qobject_cast<const QAbstractButton*>(widget) && !widget->inherits("QPushButton")) {
                QColor faint = accentColour();
                faint.setAlphaF(0.12F);
                panel(*painter, rect, faint, accentColour());
            }
            return;
        case PE_IndicatorCheckBox:
        case PE_IndicatorRadioButton: indicator(element, *option, *painter); return;
        case PE_Frame:
        case PE_FrameGroupBox: panel(*painter, rect, Qt::transparent, border); return;
        default: QProxyStyle::drawPrimitive(element, option, painter, widget);
        }
    }

    void drawControl(ControlElement element, const QStyleOption* option, QPainter* painter,
                     const QWidget* widget) const override
    {
        const auto* bar = qstyleoption_cast<const QStyleOptionProgressBar*>(option);
        if (element == CE_ProgressBarGroove)
            return panel(*painter, option->rect, Qt::white, borderColour());
        if (element == CE_ProgressBarContents && bar && bar->maximum > bar->minimum) {
            QRectF done = option->rect;
            done.setWidth(done.width() * double(bar->progress - bar->minimum) / double(bar->maximum - bar->minimum));
            if (done.width() >= 2 * corner)
                panel(*painter, done, accentColour(), accentColour());
            return;
        }
        if (const auto* entry = qstyleoption_cast<const QStyleOptionMenuItem*>(option);
            entry && element == CE_MenuBarItem && entry->state & State_Selected) {
            QStyleOptionMenuItem marked = *entry;
            marked.state |=
                State_Sunken; // else the entry that the arrow keys have reached is marked only once it is open
            return QProxyStyle::drawControl(element, &marked, painter, widget);
        }
        QProxyStyle::drawControl(element, option, painter, widget);
    }

    QIcon standardIcon(StandardPixmap icon, const QStyleOption* option, const QWidget* widget) const override
    {
        if (icon != SP_ArrowLeft && icon != SP_ArrowRight)
            return QProxyStyle::standardIcon(icon, option, widget);
        // Turns the pages of calendars, on their coloured bar.
        QPixmap pixmap(64, 64);
        pixmap.fill(Qt::transparent);
        QPainter painter(&pixmap);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(QPen(Qt::white, 9, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
        const double tip = icon == SP_ArrowLeft ? 22 : 42;
        const QPointF arrow[] = {{64 - tip, 14}, {tip, 32}, {64 - tip, 50}};
        painter.drawPolyline(arrow, 3);
        return pixmap;
    }

    void drawComplexControl(ComplexControl control, const QStyleOptionComplex* option, QPainter* painter,
                            const QWidget* widget) const override
    {
        const auto* bar = qstyleoption_cast<const QStyleOptionSlider*>(option);
        if (control != CC_ScrollBar || !bar)
            return QProxyStyle::drawComplexControl(control, option, painter, widget);
        painter->fillRect(bar->rect, colour(windowGround));
        if (bar->minimum == bar->maximum)
            return;
        const QRectF slider = subControlRect(control, bar, SC_ScrollBarSlider, widget);
        const bool held = bar->state & State_Sunken && bar->activeSubControls & SC_ScrollBarSlider;
        const bool over = bar->state & State_MouseOver;
        painter->save();
        painter->setRenderHint(QPainter::Antialiasing);
        painter->setPen(Qt::NoPen);
        painter->setBrush(held ? colour(darkGrey) : over ? QColor(0x9a, 0xa3, 0xb1) : QColor(0xb4, 0xbb, 0xc6));
        painter->drawRoundedRect(slider.adjusted(2, 2, -2, -2), 4, 4);
        painter->restore();
    }

    QRect subControlRect(ComplexControl control, const QStyleOptionComplex* option, SubControl part,
                         const QWidget* widget) const override
    {
        if (control == CC_GroupBox && (part == SC_GroupBoxLabel || part == SC_GroupBoxCheckBox)) // clear of the frame
            return QProxyStyle::subControlRect(control, option, part, widget).translated(10, 4);
        const auto* bar = qstyleoption_cast<const QStyleOptionSlider*>(option);
        if (control != CC_ScrollBar || !bar)
            return QProxyStyle::subControlRect(control, option, part, widget);
        // A bar without arrows: the slider runs from end to end.
        const bool lying = bar->orientation == Qt::Horizontal;
        const int length = lying ? bar->rect.width() : bar->rect.height();
        const int thick = lying ? bar->rect.height() : bar->rect.width();
        const qint64 range = qint64(bar->maximum) - bar->minimum;
        const int least = std::min(28, length);
        const int slider =
            range > 0 ? std::max(least, int(qint64(length) * bar->pageStep / (range + bar->pageStep))) : length;
        const int start =
            sliderPositionFromValue(bar->minimum, bar->maximum, bar->sliderPosition, length - slider, bar->upsideDown);
        const auto along = [&](int from, int size) {
            return lying ? QRect(bar->rect.x() + from, bar->rect.y(), size, thick)
                         : QRect(bar->rect.x(), bar->rect.y() + from, thick, size);
        };
        switch (part) {
        case SC_ScrollBarSlider: return along(start, slider);
        case SC_ScrollBarSubPage: return along(0, start);
        case SC_ScrollBarAddPage: return along(start + slider, length - start - slider);
        case SC_ScrollBarGroove: return along(0, length);
        default: return {};
        }
    }

    int pixelMetric(PixelMetric metric, const QStyleOption* option, const QWidget* widget) const override
    {
        switch (metric) {
        case PM_ScrollBarExtent: return 13;
        case PM_ButtonDefaultIndicator:
        case PM_ButtonShiftHorizontal:
        case PM_ButtonShiftVertical: return 0;
        default: return QProxyStyle::pixelMetric(metric, option, widget);
        }
    }

    int styleHint(StyleHint hint, const QStyleOption* option, const QWidget* widget,
                  QStyleHintReturn* data) const override
    {
        switch (hint) {
        case SH_ToolTip_WakeUpDelay: return 500;
        case SH_ScrollBar_LeftClickAbsolutePosition: return 0;
        case SH_ComboBox_AllowWheelScrolling:
        case SH_TabBar_AllowWheelScrolling: return 0; // a wheel that passes over them would change the choice
        default: return QProxyStyle::styleHint(hint, option, widget, data);
        }
    }

private:
    static void indicator(PrimitiveElement element, const QStyleOption& option, QPainter& painter)
    {
        const bool enabled = option.state & State_Enabled;
        const bool on = option.state & State_On;
        const QColor mark = enabled ? accentColour() : borderColour();
        const QRectF box = QRectF(option.rect).adjusted(0.5, 0.5, -0.5, -0.5);
        painter.save();
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(on || option.state & State_MouseOver ? mark : QColor(0x9a, 0xa3, 0xb1));
        painter.setBrush(on && element == PE_IndicatorCheckBox ? mark : QColor(Qt::white));
        if (element == PE_IndicatorRadioButton) {
            painter.drawEllipse(box);
            if (on) {
                painter.setBrush(mark);
                painter.setPen(Qt::NoPen);
                painter.drawEllipse(box.center(), box.width() * 0.28, box.height() * 0.28);
            }
        } else {
            painter.drawRoundedRect(box, corner, corner);
            if (on) {
                painter.setPen(QPen(Qt::white, 2, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
                painter.setBrush(Qt::NoBrush);
                const auto at = [&box](double x, double y) {
                    return QPointF(box.left() + box.width() * x, box.top() + box.height() * y);
                };
                const QPointF tick[] = {at(0.22, 0.52), at(0.42, 0.72), at(0.78, 0.3)};
                painter.drawPolyline(tick, 3);
            }
        }
        painter.restore();
    }
};

} // namespace

QColor accentColour()
{
    return colour(blue);
}

QColor borderColour()
{
    return colour(grey);
}

void applyLook(QApplication& application)
{
    QApplication::setStyle(new SuiteStyle);
    QApplication::setPalette(suitePalette());
    application.setFont(suiteFont(u"9.Helv"_s));
    QToolTip::setPalette(suitePalette());
    QToolTip::setFont(suiteFont(u"9.Helv"_s));
}

} // namespace windows
