#include "apps/galvina/themes/scheme_style.h"

#include "apps/galvina/themes/scheme_painter.h"
#include "platform/look/palette.h"
#include "platform/look/style.h"
#include "platform/text/literals.h"

#include <QApplication>
#include <QDockWidget>
#include <QMainWindow>
#include <QMenuBar>
#include <QPainter>
#include <QProxyStyle>
#include <QStatusBar>
#include <QStyleOption>
#include <QToolBar>
#include <QToolButton>

namespace galvina {
namespace {

constexpr int stripWidth = 26; // of the icons in a menu
constexpr int menuTextLeft = stripWidth + 8;
constexpr int menuTextRight = 22;

Qt::Orientation directionOf(const QStyleOption& option)
{
    return option.state & QStyle::State_Horizontal ? Qt::Horizontal : Qt::Vertical;
}

ItemState stateOfButton(const QStyleOption& option, const QWidget* widget)
{
    using enum ItemState;
    const auto* button = qobject_cast<const QToolButton*>(widget);
    const bool hot = option.state & QStyle::State_MouseOver;
    if (!(option.state & QStyle::State_Enabled))
        return Disabled;
    if (option.state & QStyle::State_Sunken)
        return button && button->popupMode() == QToolButton::InstantPopup ? Open : Pressed;
    if (option.state & QStyle::State_On)
        return hot ? SelectedHot : Selected;
    return hot ? Hot : Normal;
}

ItemState stateOfMenuTitle(const QStyleOption& option)
{
    using enum ItemState;
    const bool hot = option.state & QStyle::State_Selected;
    if (!(option.state & QStyle::State_Enabled))
        return hot ? DisabledHot : Disabled;
    return !hot ? Normal : option.state & QStyle::State_Sunken ? Open : Hot;
}

// The place of the button or menu title from which the menu hangs, in the menu's coordinates; empty = none.
QRect openerOf(const QMenu& menu)
{
    const auto place = [&menu](const QWidget& widget, const QRect& part) {
        return QRect(menu.mapFromGlobal(widget.mapToGlobal(part.topLeft())), part.size());
    };
    for (const QObject* holder : menu.menuAction()->associatedObjects()) {
        if (const auto* bar = qobject_cast<const QMenuBar*>(holder))
            return place(*bar, bar->actionGeometry(menu.menuAction()));
        if (const auto* button = qobject_cast<const QToolButton*>(holder); button && button->isDown())
            return place(*button, button->rect());
    }
    return {};
}

class SchemeStyle : public QProxyStyle {
public:
    SchemeStyle(const Scheme& scheme, QStyle* suiteStyle) : QProxyStyle(suiteStyle), scheme_(scheme) {}

    using QProxyStyle::polish;
    using QProxyStyle::unpolish;

    // What lies inside a bar or a panel inherits these colours; dialogs do not.
    void polish(QWidget* widget) override
    {
        QProxyStyle::polish(widget);
        const QColor ground = groundOf(*widget);
        if (!ground.isValid())
            return;
        QPalette palette;
        palette.setColor(QPalette::Window, ground);
        palette.setColor(QPalette::WindowText, textOn(scheme_, ground));
        palette.setColor(QPalette::Disabled, QPalette::WindowText, textOn(scheme_, ground, false));
        widget->setPalette(palette);
        if (qobject_cast<QDockWidget*>(widget))
            widget->setAutoFillBackground(true);
    }

    void unpolish(QWidget* widget) override
    {
        if (groundOf(*widget).isValid())
            widget->setPalette({});
        QProxyStyle::unpolish(widget);
    }

    void drawPrimitive(PrimitiveElement element, const QStyleOption* option, QPainter* painter,
                       const QWidget* widget) const override
    {
        const SchemePainter paint(scheme_, *painter);
        const QRect rect = option->rect;
        switch (element) {
        case PE_PanelButtonTool: return paint.PaintButton(rect, lookOfButton(*option, widget));
        case PE_IndicatorToolBarHandle: return paint.dragHandle(rect, directionOf(*option));
        case PE_IndicatorToolBarSeparator: return paint.separator(rect, directionOf(*option));
        case PE_PanelMenu: return painter->fillRect(rect, scheme_.PopupFace);
        case PE_FrameMenu: return drawMenuFrame(rect, *painter, qobject_cast<const QMenu*>(widget));
        case PE_FrameDockWidget: return paint.frame(rect, scheme_.FloatingFrame);
        case PE_PanelStatusBar: return paint.PaintStatusBar(rect);
        case PE_FrameStatusBarItem: return paint.statusDivider(rect);
        default: QProxyStyle::drawPrimitive(element, option, painter, widget);
        }
    }

    void drawControl(ControlElement element, const QStyleOption* option, QPainter* painter,
                     const QWidget* widget) const override
    {
        const SchemePainter paint(scheme_, *painter);
        const auto* item = qstyleoption_cast<const QStyleOptionMenuItem*>(option);
        const auto* button = qstyleoption_cast<const QStyleOptionToolButton*>(option);
        const auto* panel = qstyleoption_cast<const QStyleOptionDockWidget*>(option);
        if (element == CE_ToolBar) {
            paint.PaintToolbarNCArea(option->rect, directionOf(*option));
        } else if (element == CE_ToolButtonLabel && button) {
            QStyleOptionToolButton label = *button;
            label.palette.setColor(QPalette::ButtonText, lookOfButton(*option, widget).text);
            QProxyStyle::drawControl(element, &label, painter, widget);
        } else if (element == CE_MenuBarEmptyArea) {
            painter->fillRect(option->rect, scheme_.DockFace);
        } else if (element == CE_MenuBarItem && item) {
            const ItemLook look = buttonLook(scheme_, stateOfMenuTitle(*option), scheme_.DockFace);
            painter->fillRect(option->rect, scheme_.DockFace);
            paint.PaintButton(option->rect, look);
            drawCaption(*painter, option->rect, Qt::AlignHCenter, item->text, look.text);
        } else if (element == CE_MenuItem && item && qobject_cast<const QMenu*>(widget)) { // not in drop-down lists
            drawMenuItem(*item, *painter);
        } else if (element == CE_DockWidgetTitle && panel) {
            drawPanelTitle(*panel, *painter, widget);
        } else if (element == CE_SizeGrip) {
            paint.sizeGrip(option->rect);
        } else {
            QProxyStyle::drawControl(element, option, painter, widget);
        }
    }

    QSize sizeFromContents(ContentsType type, const QStyleOption* option, const QSize& size,
                           const QWidget* widget) const override
    {
        const auto* item = qstyleoption_cast<const QStyleOptionMenuItem*>(option);
        if (type != CT_MenuItem || !item || !qobject_cast<const QMenu*>(widget))
            return QProxyStyle::sizeFromContents(type, option, size, widget);
        if (item->menuItemType == QStyleOptionMenuItem::Separator)
            return {menuTextLeft, 5};
        constexpr int beforeShortcut = 16;
        return {menuTextLeft + size.width() + beforeShortcut + menuTextRight,
                std::max(stripWidth - 2, item->fontMetrics.height() + 8)};
    }

    // The grey buttons of a panel's caption would vanish on a dark bar.
    QIcon standardIcon(StandardPixmap name, const QStyleOption* option, const QWidget* widget) const override
    {
        if (name != SP_TitleBarCloseButton && name != SP_TitleBarNormalButton)
            return QProxyStyle::standardIcon(name, option, widget);
        QPixmap glyph(32, 32);
        glyph.fill(Qt::transparent);
        QPainter painter(&glyph);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(QPen(textOn(scheme_, linearGradient(scheme_.Bar, 1, 3)), 3));
        if (name == SP_TitleBarCloseButton)
            painter.drawLines(QList<QLine>{{8, 8, 24, 24}, {8, 24, 24, 8}});
        else
            painter.drawRect(8, 9, 16, 14);
        return glyph;
    }

    int pixelMetric(PixelMetric metric, const QStyleOption* option, const QWidget* widget) const override
    {
        return metric == PM_MenuPanelWidth ? 1 : QProxyStyle::pixelMetric(metric, option, widget);
    }

    int styleHint(StyleHint hint, const QStyleOption* option, const QWidget* widget,
                  QStyleHintReturn* data) const override
    {
        return hint == SH_EtchDisabledText ? 0 : QProxyStyle::styleHint(hint, option, widget, data);
    }

private:
    QColor groundOf(const QWidget& widget) const
    {
        if (qobject_cast<const QToolBar*>(&widget))
            return barGround(scheme_);
        if (qobject_cast<const QDockWidget*>(&widget))
            return scheme_.PanelFace;
        if (qobject_cast<const QStatusBar*>(&widget))
            return statusFace(scheme_);
        return qobject_cast<const QMainWindow*>(&widget) ? QColor(scheme_.DockFace) : QColor();
    }

    // A button that is not flat has a face also at rest.
    ItemLook lookOfButton(const QStyleOption& option, const QWidget* widget) const
    {
        const ItemLook look =
            buttonLook(scheme_, stateOfButton(option, widget), option.palette.color(QPalette::Window));
        if (look.face || option.state & State_AutoRaise)
            return look;
        return {textOn(scheme_, scheme_.EmbeddedFace, option.state & State_Enabled), scheme_.EmbeddedFrame,
                Scheme::Face{scheme_.EmbeddedFace, scheme_.EmbeddedFace}};
    }

    static void drawCaption(QPainter& painter, const QRect& rect, int flags, const QString& text, const QColor& colour)
    {
        painter.save();
        painter.setPen(colour);
        painter.drawText(rect, flags | Qt::AlignVCenter | Qt::TextSingleLine | Qt::TextShowMnemonic, text);
        painter.restore();
    }

    // The line is left out where the menu grows out of its button.
    void drawMenuFrame(const QRect& rect, QPainter& painter, const QMenu* menu) const
    {
        SchemePainter(scheme_, painter).frame(rect, scheme_.PopupFrame);
        if (menu)
            painter.fillRect(openerOf(*menu).adjusted(1, -1, -1, 1) & rect.adjusted(1, 0, -1, 0), scheme_.PopupFace);
    }

    void drawMenuItem(const QStyleOptionMenuItem& item, QPainter& painter) const
    {
        const SchemePainter paint(scheme_, painter);
        const QRect strip(item.rect.topLeft(), QSize(stripWidth, item.rect.height()));
        const QRect texts = item.rect.adjusted(menuTextLeft, 0, -menuTextRight, 0);
        paint.PaintBackgnd(strip, Qt::Horizontal);
        if (item.menuItemType == QStyleOptionMenuItem::Separator)
            return painter.fillRect(texts.x(), texts.center().y(), item.rect.width(), 1, QColor(scheme_.SeparatorDark));

        const bool enabled = item.state & State_Enabled;
        const bool hot = item.state & State_Selected;
        const ItemLook look = menuItemLook(scheme_, enabled, hot);
        paint.PaintButton(item.rect.adjusted(1, 0, -1, 0), look);
        if (item.checked) {
            const ItemState state = !enabled ? ItemState::Disabled : hot ? ItemState::SelectedHot : ItemState::Selected;
            const ItemLook box = buttonLook(scheme_, state, barGround(scheme_));
            paint.PaintButton(strip.adjusted(2, 1, -2, -1), box);
            if (item.icon.isNull())
                paint.checkMark(strip, box.text);
        }
        item.icon.paint(&painter, alignedRect(Qt::LeftToRight, Qt::AlignCenter, {16, 16}, strip), Qt::AlignCenter,
                        enabled ? QIcon::Normal : QIcon::Disabled);
        drawCaption(painter, texts, Qt::AlignLeft, item.text.section(u'\t', 0, 0), look.text);
        drawCaption(painter, texts, Qt::AlignRight, item.text.section(u'\t', 1), look.text);
        if (item.menuItemType == QStyleOptionMenuItem::SubMenu)
            paint.submenuArrow(item.rect, look.text);
    }

    void drawPanelTitle(const QStyleOptionDockWidget& panel, QPainter& painter, const QWidget* widget) const
    {
        const bool floats = widget && widget->isWindow();
        const Scheme::Face face = floats ? Scheme::Face{scheme_.FloatingFrame, scheme_.FloatingFrame} : scheme_.Bar;
        const QColor middle = linearGradient(face, 1, 3);
        const QRect place = subElementRect(SE_DockWidgetTitleBarText, &panel, widget).adjusted(4, 0, 0, 0);
        SchemePainter(scheme_, painter).face(panel.rect, face);
        drawCaption(painter, place, Qt::AlignLeft,
                    panel.fontMetrics.elidedText(panel.title, Qt::ElideRight, place.width()).replace(u"&"_s, u"&&"_s),
                    floats ? windows::readable(Qt::white, middle) : textOn(scheme_, middle));
    }

    const Scheme& scheme_;
};

} // namespace

void useScheme(const Scheme* scheme)
{
    if (dynamic_cast<SchemeStyle*>(QApplication::style()))
        windows::applyLook(*qApp);
    if (scheme)
        QApplication::setStyle(new SchemeStyle(*scheme, QApplication::style()));
}

} // namespace galvina
