/*
 * Splits the sources between the two lists of the sheet, and hands the ready-made videos on to the
 * code that creates rooms. The link parser goes to the main list and the other link tools to the
 * second, so isMainTool() alone decides where a tool stands.
 */
#include "app/room/lobby/opening/source_picker_sheet.h"

#include "app/room/making/room_creation.h"

namespace {
bool isMainTool(const SourceOption& tool) { return tool.page == QLatin1String("LinkParsePage"); }
} // namespace

QList<SourceOption> SourcePickerSheet::mainOptions() const {
    QList<SourceOption> options = sourceOptions(context(), SourceGroup::drive);
    for (const SourceOption& tool : listLinkTools(context()))
        if (isMainTool(tool))
            options.append(tool);
    return options;
}

QList<SourceOption> SourcePickerSheet::moreOptions() const {
    QList<SourceOption> options = listLinkTools(context());
    // Removes just what mainOptions() takes in, so no link tool shows twice or gets lost.
    options.removeIf(isMainTool);
    return options + sourceOptions(context(), SourceGroup::anime) +
           sourceOptions(context(), SourceGroup::library);
}

QVariantList SourcePickerSheet::starters() const { return starterEntries(context()); }

void SourcePickerSheet::createFromStarter(const QVariantMap& entry) {
    createRoomFromStarterEntry(context(), entry);
}
