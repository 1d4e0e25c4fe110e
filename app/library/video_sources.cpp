#include "app/library/video_sources.h"

namespace {

/// What a room says of where its episodes come from, as one text.
QString originsOf(const Json& room) {
    const Json& origins = valueAt(room, "base_url");
    return origins.is_string() ? origins.get<QString>() : jsonText(origins);
}

} // namespace

bool VideoSource::isOrigin(const QString& address) const {
    return (!scheme.isEmpty() && address.contains(scheme)) ||
           std::ranges::any_of(domains, [&](const QString& domain) { return address.contains(domain); });
}

bool VideoSource::takesLink(const QString& link) const {
    return !links.page.isEmpty() && (links.isOwn ? links.isOwn(link) : isOrigin(link));
}

void VideoSources::add(VideoSource source) {
    const QStringList possible{{}, QStringLiteral("netdisk://"), source.id + QStringLiteral("://")};
    if (!possible.contains(source.scheme))
        qFatal("The hosts of other sources would get the cookies of %s, whose scheme is not its id",
               qPrintable(source.id));
    const auto known = std::ranges::find(sources_, source.id, &VideoSource::id);
    if (known == sources_.end())
        sources_.push_back(std::move(source));
    else
        *known = std::move(source);
}

const VideoSource* VideoSources::find(const QString& id) const {
    const auto found = std::ranges::find(sources_, id, &VideoSource::id);
    return found == sources_.end() ? nullptr : &*found;
}

const VideoSource* VideoSources::ofLink(const QString& link) const {
    for (const bool isLast : {false, true})
        for (const VideoSource& source : sources_)
            if (source.links.isAskedLast == isLast && source.takesLink(link))
                return &source;
    return nullptr;
}

const VideoSource* VideoSources::ofRecord(const LibraryItem& item) const {
    const QString type = item.sourceType();
    const VideoSource* named = find(item.text("provider"));
    return named && named->recordType() == type ? named : find(type);
}

const VideoSource* VideoSources::renewableOf(const Json& room) const {
    const QString tag = textAt(room, "tag").toLower();
    const QString origins = originsOf(room);
    for (const VideoSource& source : sources_)
        if (!source.renewal.kind.isEmpty() && (source.id == tag || source.isOrigin(origins)))
            return &source;
    return nullptr;
}

QString VideoSources::roomSourceLabel(const QString& tag) const {
    if (tag.isEmpty())
        return QStringLiteral("视频链接");
    const VideoSource* source = find(tag);
    return source ? source->name : tag;
}

QString VideoSources::sourceLabel(const LibraryItem& item) const {
    const VideoSource* source = ofRecord(item);
    if (const VideoSource* named = find(item.text("provider")); source && named)
        source = named;
    if (!source)
        return item.hasExpiringLink() ? QStringLiteral("直链") : QStringLiteral("视频");
    if (source->records.nameKey)
        if (const auto name = trimmedTextOrNull(valueAt(item.record(), source->records.nameKey)))
            return *name;
    return source->records.name.isEmpty() ? source->name : source->records.name;
}

void VideoSources::setState(const QString& id, SourceState state) {
    if (states_.value(id) == state)
        return;
    states_.insert(id, state);
    emit stateChanged();
}
