#include "app/sources/netdisk/share_files.h"

#include "platform/text/amount_text.h"
#include "platform/text/natural_order.h"

#include <QRegularExpression>

ShareFileEntry ShareFileEntry::fromRecord(const Json& record) {
    ShareFileEntry file;
    file.shareKey = textAt(record, "shareKey");
    file.fileId = textAt(record, "fileId");
    file.fileName = textAt(record, "fileName", textAt(record, "title"));
    file.s3KeyFlag = textAt(record, "s3KeyFlag");
    file.size = intAt(record, "size");
    file.etag = textAt(record, "etag");
    file.receiveCode = textAt(record, "receiveCode");
    return file;
}

void ShareFileEntry::writeTo(Json& record) const {
    record["fileId"] = fileId;
    record["shareKey"] = shareKey;
    record["receiveCode"] = receiveCode;
    record["s3KeyFlag"] = s3KeyFlag;
    record["etag"] = etag;
    record["size"] = size;
    record["fileName"] = fileName;
}

QString ShareFileEntry::sizeLabel() const {
    return size < 1 ? QString() : sizeText(double(size), {.decimals = 1, .mostDigits = 2, .hasBlank = false});
}

const NetdiskPlayVariant* NetdiskPlaySource::playingVariant() const {
    const auto found = std::ranges::find(variants, url, &NetdiskPlayVariant::url);
    return found == variants.end() ? nullptr : &*found;
}

void NetdiskPlaySource::play(const NetdiskPlayVariant& variant) {
    url = variant.url;
    if (!variant.headers.isEmpty())
        headers = variant.headers;
}

void sortByName(std::vector<ShareFileEntry>& files) {
    std::ranges::stable_sort(files, [](const ShareFileEntry& one, const ShareFileEntry& other) {
        return naturalCompare(one.fileName, other.fileName) < 0;
    });
}

QString fileExtension(const QString& name) {
    const qsizetype dot = name.lastIndexOf('.');
    return dot < 0 ? QString() : name.mid(dot).toLower();
}

QString withoutExtension(const QString& name) {
    static const QRegularExpression extension("\\.[^.]+\\z");
    return QString(name).remove(extension);
}

bool isVideoName(const QString& name) {
    static const QStringList extensions{".mp4", ".mkv",  ".avi", ".mov",  ".flv", ".wmv", ".m3u8",
                                        ".ts",  ".rmvb", ".rm",  ".mpeg", ".mpg", ".m4v", ".webm"};
    return extensions.contains(fileExtension(name));
}
