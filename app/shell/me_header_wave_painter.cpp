/*
 * Paints four layers from back to front: a gradient over the whole item, chosen by isDark_, then a
 * pale band, a wave towards the right, and a shade along the height. A change to any of the four
 * properties emits changed(), which asks for a repaint, and paint() then reads the members afresh.
 */
#include "app/shell/me_header_wave_painter.h"

#include "app/ui/media/backdrop.h"

MeHeaderWavePainter::MeHeaderWavePainter(QQuickItem* parent)
    : QQuickPaintedItem(parent) {
    connect(this, &MeHeaderWavePainter::changed, this, [this] { update(); });
}

void MeHeaderWavePainter::paint(QPainter* painter) {
    Backdrop backdrop(*painter, boundingRect());
    const auto at = [&backdrop](double x, double y) { return backdrop.at(x, y); };
    const QPointF end = at(1, 1);

    backdrop.fillAll(end, isDark_ ? QGradientStops{{0, 0xFF18212C}, {0.5, 0xFF263747}, {1, 0xFF3E3A4A}}
                                  : QGradientStops{{0, 0xFF6D8FA3}, {0.5, 0xFFA9B9B6}, {1, 0xFFC89AAA}});

    QPainterPath sheen(at(0, 0.24));
    sheen.cubicTo(at(0.22, 0.04), at(0.54, 0.14), at(1, 0.04));
    sheen.lineTo(at(1, 0.34));
    sheen.cubicTo(at(0.72, 0.44), at(0.28, 0.36), at(0, 0.58));
    backdrop.fill(sheen, end, {{0, sheen_}, {1, Backdrop::faint(sheen_, 0.02)}});

    QPainterPath wave(at(0.6, 0));
    wave.cubicTo(at(0.74, 0.24), at(0.78, 0.52), at(1, 0.68));
    wave.lineTo(end);
    wave.lineTo(at(0.75, 1));
    wave.cubicTo(at(0.76, 0.58), at(0.58, 0.32), at(0.4, 0));
    backdrop.fill(wave, wave_);

    // Comes last so that it darkens the band and the wave as well.
    backdrop.fillAll(at(0, 1), {{0, Backdrop::faint(shade_, 0)}, {1, shade_}});
}
