#pragma once

#include "app/core/app_context.h"

#include <QHash>
#include <QTemporaryDir>

#include <optional>

/// Subtitles that are not in the media.
struct ExternalSubtitle {
    QString url;
    QString title;
    /// Of a cloud drive's file.
    QString fid;
    QString language;
    /// A JSON object of request headers, or nothing.
    QString headers;
    bool isPersonsOwn = false;
    /// Named by the host.
    bool isHosts = false;
};

/// What a film has of them, and what the person wants to see there.
struct FilmSubtitles {
    std::vector<ExternalSubtitle> entries;
    enum class Choice { none, off, ofMedia, external } choice = Choice::none;
    /// The external one.
    ExternalSubtitle chosen;
};

/// The subtitles of all films that were played. There is one for the whole client, for films whose host knows
/// them by more than an address (PlayerParameters::filmId): another player, or the same person who comes back,
/// finds them again. Those of all other films go with their player.
class ExternalSubtitles : public QObject {
    Q_OBJECT

public:
    static ExternalSubtitles& of(AppContext& context) {
        auto* existing = context.find<ExternalSubtitles>();
        return existing ? *existing : context.add<ExternalSubtitles>();
    }

    /// Titles and addresses come from outside: none of them names a file.
    QString newFile() {
        if (!folder_)
            folder_.emplace();
        return folder_->filePath(QStringLiteral("subtitle-%1").arg(++written_));
    }

    std::map<QString, FilmSubtitles> films;
    /// The converted files by address.
    QHash<QString, QString> files;

private:
    /// Made with the first file.
    std::optional<QTemporaryDir> folder_;
    int written_ = 0;
};
