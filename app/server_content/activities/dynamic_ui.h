#pragma once

#include "platform/text/json.h"

#include <QColor>

/// What the service describes as a screen: blocks one below the other, each perhaps with something that a tap
/// does. Written by hand, so whatever cannot be used is left out and the rest stands.

/// One text, perhaps in several languages.
class DynamicUiText {
public:
    /// None when there is nothing to read in any language.
    static std::optional<DynamicUiText> fromJson(const Json& value);
    /// For "zh" or "en"; another language when this one is missing, empty when all are.
    QString localizedValue(const QString& language) const;

private:
    explicit DynamicUiText(Json value)
        : value_(std::move(value)) {}

    Json value_;
};

enum class DynamicUiActionType {
    url,
    copy,
    page,
    room,
    reviews,
    native,
    search,
    createRoom,
    tab,
    share,
    close,
    dismiss
};

/// What a tap does.
struct DynamicUiAction {
    DynamicUiActionType type{};
    /// The address, text, key, code, word or number that the type needs.
    QString argument;

    static std::optional<DynamicUiAction> fromJson(const Json& value);
    bool operator==(const DynamicUiAction&) const = default;
};

struct DynamicUiButton {
    DynamicUiText label;
    DynamicUiAction action;
    /// "filled", "tonal", "outlined" or "text".
    QString style;

    static std::optional<DynamicUiButton> fromJson(const Json& value);
};

struct DynamicUiTextStyle {
    std::optional<double> fontSize;
    std::optional<QColor> color;
    bool bold = false;
    /// "left", "center", "right" or "justify"; empty for the side where lines begin.
    QString align;
};

struct DynamicUiBlock {
    /// "banner", "card", "text", "image", "buttons", "bullets", "notice", "divider" or "spacer".
    QString type;
    std::optional<QString> id;
    std::optional<DynamicUiText> badge, title, subtitle, body, caption;
    std::optional<QString> image;
    std::optional<QColor> background, foreground;
    std::optional<double> height;
    bool dismissible = false;
    std::optional<DynamicUiAction> action;
    QList<DynamicUiButton> buttons;
    QList<DynamicUiText> bullets;
    DynamicUiTextStyle style;
    /// "info", "warning" or "success".
    QString tone;

    static std::optional<DynamicUiBlock> fromJson(const Json& value);
    bool hasContent() const;
};

struct DynamicUiConfig {
    QString name;
    /// False once it has been taken offline.
    bool enabled = true;
    std::optional<DynamicUiText> title;
    QList<DynamicUiBlock> blocks;
    /// Another one means that the content has changed.
    QString revision;

    /// None when the data is no object. What `replyMeta` says counts more than what the data says of itself.
    static std::optional<DynamicUiConfig> fromJson(const Json& data, const QString& key,
                                                   const Json& replyMeta);
    const DynamicUiBlock* firstBannerOrCard() const;
};

/// AARRGGBB or RRGGBB, with or without "#" or "0x".
std::optional<QColor> parseHexColor(const Json& value);
/// An address that a screen from the service may lead to or take a picture from: https, or this machine.
std::optional<QString> acceptedLinkUrl(const Json& value);
/// Whether it names a configuration: never a part of a path.
bool isPageKey(const QString& key);
