#include "app/ui/theme.h"

#include "app/settings/theme_provider.h"
#include "platform/font_weights/font_weights.h"

#include <QFontDatabase>
#include <QGuiApplication>
#include <QQuickWindow>

#include <bit>

namespace {

uint32_t mixed(uint32_t from, uint32_t to, double progress) {
    uint32_t argb = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const double start = (from >> shift) & 0xFF;
        const double end = (to >> shift) & 0xFF;
        argb |= uint32_t(start + (end - start) * progress + 0.5) << shift;
    }
    return argb;
}

/// A scheme is nothing but colours, so it can be walked through like a list of them.
constexpr size_t colourCount = sizeof(ColourScheme) / sizeof(uint32_t);

ColourScheme mixed(const ColourScheme& from, const ColourScheme& to, double progress) {
    using Colours = std::array<uint32_t, colourCount>;
    auto colours = std::bit_cast<Colours>(from);
    const auto target = std::bit_cast<Colours>(to);
    for (size_t i = 0; i < colourCount; ++i)
        colours[i] = mixed(colours[i], target[i], progress);
    return std::bit_cast<ColourScheme>(colours);
}

/// The client's fonts as far as they are there: for a missing first one, some systems put a font of their
/// own choice in place of the next.
const QStringList& installedFonts() {
    static const QStringList installed = [] {
        QStringList fonts = ThemeProvider::textTheme(true).fonts;
        // Like the fonts before it, which have no other weights.
        keepRegularAndBold(fonts.last().toStdString());
        // Before what the system would look for: some text fonts have plain drawings of emojis.
        fonts << QStringLiteral("Segoe UI Emoji") << QStringLiteral("Noto Color Emoji");
        fonts.removeIf([](const QString& font) { return !QFontDatabase::hasFamily(font); });
        return fonts;
    }();
    return installed;
}

} // namespace

Theme::Theme(ThemeProvider& provider)
    : provider_(provider)
    , isMotionReduced_(motion_.isReduced())
    , from_(provider.theme())
    , to_(from_) {
    fade_.setStartValue(0.0);
    fade_.setEndValue(1.0);
    connect(&fade_, &QVariantAnimation::valueChanged, this, &Theme::coloursChanged);
    connect(&provider, &ThemeProvider::changed, this, &Theme::fadeToProvided);
    connect(&motion_, &MotionPreference::changed, this, [this] { setMotionReduced(motion_.isReduced()); });

    // A text that sets only its size or weight keeps the letters of all others, and one that sets only its
    // weight their size.
    QGuiApplication::setFont(letters(bodyMedium().pixelSize()));
    // Small Chinese letters are crisper as the system draws them, as long as no pixel is smaller than theirs.
    if (qGuiApp->devicePixelRatio() == 1)
        QQuickWindow::setTextRenderType(QQuickWindow::NativeTextRendering);
}

void Theme::findFonts() { installedFonts(); }

void Theme::fadeToProvided() {
    const AppTheme next = provider_.theme();
    using Colours = std::array<uint32_t, colourCount>;
    if (next.isDark == to_.isDark &&
        std::bit_cast<Colours>(next.colours) == std::bit_cast<Colours>(to_.colours))
        return;
    // A change in the middle of a fade goes on from the colours that are on screen.
    from_.colours = mixed(from_.colours, to_.colours, progress());
    from_.text.colour = mixed(from_.text.colour, to_.text.colour, progress());
    to_ = next;
    fade_.stop();
    fade_.setDuration(durationMedium());
    fade_.start();
    emit coloursChanged();
}

void Theme::setMotionReduced(bool reduced) {
    if (reduced == isMotionReduced_)
        return;
    isMotionReduced_ = reduced;
    emit motionChanged();
}

double Theme::progress() const {
    return fade_.state() == QAbstractAnimation::Running ? fade_.currentValue().toDouble() : 1;
}

QColor Theme::colour(uint32_t ColourScheme::*role) const {
    return QColor::fromRgb(mixed(from_.colours.*role, to_.colours.*role, progress()));
}

QColor Theme::textColor() const {
    return QColor::fromRgb(mixed(from_.text.colour, to_.text.colour, progress()));
}

QColor Theme::outlinedBorder() const {
    QColor border = primary();
    border.setAlphaF(float(to_.outlined.outline.alphaF()));
    return border;
}

QFont Theme::letters(int pixelSize) {
    QFont font;
    font.setFamilies(installedFonts());
    font.setPixelSize(pixelSize);
    return font;
}

QFont Theme::textStyle(int index) {
    const TextTheme theme = ThemeProvider::textTheme(true);
    const TextStyle& style = theme.styles[size_t(index)];
    QFont font = letters(style.size);
    font.setWeight(QFont::Weight(style.weight));
    font.setLetterSpacing(QFont::AbsoluteSpacing, style.letterSpacing);
    return font;
}

QEasingCurve Theme::bezier(double x1, double y1, double x2, double y2) {
    QEasingCurve curve(QEasingCurve::BezierSpline);
    curve.addCubicBezierSegment({x1, y1}, {x2, y2}, {1, 1});
    return curve;
}
