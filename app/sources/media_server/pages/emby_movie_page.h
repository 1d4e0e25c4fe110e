#pragma once

#include "app/sources/media_server/pages/media_item_page.h"

/// A film, its versions of sound and subtitles, and the ways to watch it. Owned by its view.
class EmbyMoviePage : public MediaItemPage {
    Q_OBJECT
    QML_ELEMENT
    /// Maps: "index" (the server's number of the stream) and "name".
    Q_PROPERTY(QVariantList audioStreams READ audioStreams NOTIFY changed)
    Q_PROPERTY(QVariantList subtitleStreams READ subtitleStreams NOTIFY changed)
    /// The chosen ones, at first the server's own choice; -1 for none.
    Q_PROPERTY(int selectedAudioIndex MEMBER selectedAudioIndex_ NOTIFY changed)
    Q_PROPERTY(int selectedSubtitleIndex MEMBER selectedSubtitleIndex_ NOTIFY changed)
    Q_PROPERTY(bool canCreateRoom READ canCreateRoom CONSTANT)
    /// "MP4 · 720p H264"; empty while it is not known.
    Q_PROPERTY(QString mediaLine READ mediaLine NOTIFY changed)

public:
    QVariantList audioStreams() const { return streams("Audio"); }
    QVariantList subtitleStreams() const { return streams("Subtitle"); }
    QString mediaLine() const;

    Q_INVOKABLE void play();
    Q_INVOKABLE void openRoom();

private:
    Task<> loadMore() override;
    QVariantList streams(const char* type) const;

    Json playbackInfo_ = Json::object();
    int selectedAudioIndex_ = -1;
    int selectedSubtitleIndex_ = -1;
};
