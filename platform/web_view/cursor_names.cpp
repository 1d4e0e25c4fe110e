#include "platform/web_view/cursor_names.h"

#include <algorithm>
#include <iterator>

namespace {
struct NamedCursor {
    const char* name;
    Qt::CursorShape shape;
};

// Where several names share a shape, the first one tells it.
constexpr NamedCursor cursors[] = {
    {"basic", Qt::ArrowCursor},
    {"none", Qt::BlankCursor},
    {"click", Qt::PointingHandCursor},
    {"forbidden", Qt::ForbiddenCursor},
    {"wait", Qt::WaitCursor},
    {"progress", Qt::BusyCursor},
    {"contextMenu", Qt::ArrowCursor},
    {"help", Qt::WhatsThisCursor},
    {"text", Qt::IBeamCursor},
    {"verticalText", Qt::IBeamCursor},
    {"cell", Qt::CrossCursor},
    {"precise", Qt::CrossCursor},
    {"move", Qt::SizeAllCursor},
    {"grab", Qt::OpenHandCursor},
    {"grabbing", Qt::ClosedHandCursor},
    {"noDrop", Qt::ForbiddenCursor},
    {"alias", Qt::DragLinkCursor},
    {"copy", Qt::DragCopyCursor},
    {"disappearing", Qt::ArrowCursor},
    {"allScroll", Qt::SizeAllCursor},
    {"resizeLeftRight", Qt::SizeHorCursor},
    {"resizeUpDown", Qt::SizeVerCursor},
    {"resizeUpLeftDownRight", Qt::SizeFDiagCursor},
    {"resizeUpRightDownLeft", Qt::SizeBDiagCursor},
    {"resizeUp", Qt::SizeVerCursor},
    {"resizeDown", Qt::SizeVerCursor},
    {"resizeLeft", Qt::SizeHorCursor},
    {"resizeRight", Qt::SizeHorCursor},
    {"resizeUpLeft", Qt::SizeFDiagCursor},
    {"resizeUpRight", Qt::SizeBDiagCursor},
    {"resizeDownLeft", Qt::SizeBDiagCursor},
    {"resizeDownRight", Qt::SizeFDiagCursor},
    {"resizeColumn", Qt::SplitHCursor},
    {"resizeRow", Qt::SplitVCursor},
    {"zoomIn", Qt::CrossCursor},
    {"zoomOut", Qt::CrossCursor},
};
} // namespace

Qt::CursorShape cursorShape(const QString& name) {
    const auto found = std::ranges::find_if(
        cursors, [&](const NamedCursor& cursor) { return name == QLatin1String(cursor.name); });
    return found == std::end(cursors) ? Qt::ArrowCursor : found->shape;
}

QString cursorName(Qt::CursorShape shape) {
    const auto found = std::ranges::find(cursors, shape, &NamedCursor::shape);
    return QLatin1String(found == std::end(cursors) ? "basic" : found->name);
}
