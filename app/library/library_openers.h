#pragma once

#include "app/core/app_context.h"
#include "app/library/library_item.h"
#include "platform/async/task.h"

/// How a record of the library is turned back into the page that plays it. Each source of videos adds its
/// own way, under the source type that it writes:
///
///     context.get<LibraryOpeners>().add("emby", openEmbyLibraryItem);
///
/// An opener shows its own messages and is done when its page is closed again.
class LibraryOpeners : public QObject {
    Q_OBJECT

public:
    using Opener = std::function<Task<>(AppContext& context, LibraryItem item, Json progress)>;

    void add(const QString& sourceType, Opener opener) { openers_.insert(sourceType, std::move(opener)); }
    Opener find(const QString& sourceType) const { return openers_.value(sourceType); }

private:
    QHash<QString, Opener> openers_;
};

/// Opens a favourite or an entry of the history; done when its page is closed again, or after a message.
/// `progress` is what PlaybackProgressStore saved for it, if anything.
Task<> openLibraryItem(AppContext& context, LibraryItem item, Json progress = {});
