#include "app/sources/netdisk/share_files.h"

#include "platform/text/amount_text.h"

#include <QRegularExpression>

namespace {

int sign(qsizetype difference) { return difference < 0 ? -1 : difference > 0; }

int compareNumbers(QStringView one, QStringView other) {
    const auto digits = [](QStringView run) {
        while (run.size() > 1 && run.front() == '0')
            run = run.sliced(1);
        return run;
    };
    const QStringView first = digits(one);
    const QStringView second = digits(other);
    if (first.size() != second.size())
        return sign(first.size() - second.size());
    const int order = first.compare(second);
    return order != 0 ? order : sign(one.size() - other.size());
}

/// Runs of digits and of all else, in turn.
QStringList runsOf(const QString& name) {
    static const QRegularExpression run("[0-9]+|[^0-9]+");
    QStringList runs;
    for (auto matches = run.globalMatch(name.toLower()); matches.hasNext();)
        runs.append(matches.next().captured());
    return runs;
}

bool isNumber(const QString& run) { return run.front() >= '0' && run.front() <= '9'; }

} // namespace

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

int naturalCompare(const QString& one, const QString& other) {
    const QStringList first = runsOf(one);
    const QStringList second = runsOf(other);
    for (qsizetype place = 0; place < std::min(first.size(), second.size()); ++place) {
        const bool areNumbers = isNumber(first[place]) && isNumber(second[place]);
        const int order =
            areNumbers ? compareNumbers(first[place], second[place]) : first[place].compare(second[place]);
        if (order != 0)
            return order;
    }
    return sign(first.size() - second.size());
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
