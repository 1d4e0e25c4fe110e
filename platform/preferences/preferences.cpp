/*
 * Keeps all values in a sorted map, each as its JSON bytes, and parses one only when it is asked
 * for. A change raises revision_ and starts writeSoon, which waits for the current step to end and
 * then hands a worker the shared map with its revision. Writer can outlive Preferences; its mutex
 * and revision number keep an older state from replacing a newer one. Loading goes from the
 * quickest way to the most forgiving: lines as Writer leaves them, then any JSON object, then
 * whatever single lines still parse.
 */
#include "platform/preferences/preferences.h"

#include "platform/saved_file/saved_file.h"
#include "platform/text/log.h"

#include <QDateTime>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QRegularExpression>
#include <QThread>

#include <mutex>

namespace {

QString nameAside(const QString& file) {
    return file + QStringLiteral(".damaged-") +
           QDateTime::currentDateTime().toString(QStringLiteral("yyyyMMdd-HHmmss"));
}

} // namespace

/// Shared with the worker, which may still write while the program ends.
struct Preferences::Writer {
    QString file;
    std::mutex mutex;
    // Revision of the newest state on disk. It is raised only after saveFile has returned, so a
    // failed revision can be tried again.
    int written = 0;
    /// What is there may be all that the person has, so nothing takes its place.
    bool isUnread = false;

    /// One value a line, so that a damaged file can be read line by line.
    void write(const QMap<QString, QByteArray>& values, int revision) {
        const std::lock_guard lock(mutex);
        // A worker with revision 3 that gets the lock after revision 5 was written must not bring
        // the old state back.
        if (revision <= written)
            return;
        QByteArray text = "{";
        for (auto value = values.begin(); value != values.end(); ++value) {
            text += value == values.begin() ? "\n" : ",\n";
            text += jsonBytes(Json(value.key())) + ": " + value.value();
        }
        text += "\n}\n";
        if (isUnread)
            setUnreadAside();
        saveFile(file, text);
        written = revision;
    }

    // A failed rename throws before saveFile is reached, and isUnread stays set, so the next try
    // begins with the rename again.
    void setUnreadAside() {
        QFile unread(file);
        if (unread.exists() && !unread.rename(nameAside(file)))
            throw Failure(unread.errorString());
        isUnread = false;
    }
};

namespace {

// The clock of a test may stand still; saving must not.
constexpr int retryMilliseconds = 2000;

/// Older versions kept tokens and cookies in the clear, also within records.
QByteArray withoutSecrets(const QByteArray& text) {
    // The optional backslashes also find keys within records, whose quotes are escaped:
    // \"password\":\"hush\" becomes \"password\":\"***\".
    static const QRegularExpression secret(
        R"re(((?:token|cookie|password|secret)\w*\\*"\s*:\s*\\*")[^"\\]*)re",
        QRegularExpression::CaseInsensitiveOption);
    return QString::fromUtf8(text).replace(secret, QStringLiteral("\\1***")).toUtf8();
}

/// Records are kept as texts that can be megabytes long. Most have nothing but quotes to escape, which is
/// many times quicker than writing them as any other JSON.
QByteArray storedForm(const Json& value) {
    if (!value.is_string())
        return jsonBytes(value);
    const std::string& content = value.get_ref<const std::string&>();
    QByteArray text(2 * qsizetype(content.size()) + 2, Qt::Uninitialized);
    char* end = text.data();
    *end++ = '"';
    for (const char byte : content) {
        // Control characters need longer escapes, so such a text takes the general way. Without
        // the cast, bytes of UTF-8 above 127 could count as negative and land here too.
        if (static_cast<unsigned char>(byte) < ' ')
            return jsonBytes(value);
        if (byte == '"' || byte == '\\')
            *end++ = '\\';
        *end++ = byte;
    }
    *end++ = '"';
    text.resize(end - text.constData());
    text.squeeze();
    return QUtf8StringView(text).isValidUtf8() ? text : jsonBytes(value);
}

/// None when the value is no text.
std::optional<QByteArray> unquoted(const QByteArray& value) {
    if (!value.startsWith('"'))
        return std::nullopt;
    QByteArray text(value.size(), Qt::Uninitialized);
    char* end = text.data();
    // The quotes at both ends are left out. An escaped quote or backslash gives its second byte;
    // any other escape, such as \n, has the whole value parsed instead.
    for (qsizetype at = 1; at < value.size() - 1; ++at) {
        if (value[at] == '\\' && value[++at] != '"' && value[at] != '\\')
            return QByteArray::fromStdString(parseJson(value).value_or(Json("")).get<std::string>());
        *end++ = value[at];
    }
    text.resize(end - text.constData());
    return text;
}

/// The file as Writer leaves it. A long text is taken as it stands: parsing megabytes of records would hold
/// up the start, and whoever reads one notices damage. None for any other file.
std::optional<QMap<QString, QByteArray>> valuesOf(const QByteArray& text) {
    constexpr qsizetype longText = 4096;
    if (!text.startsWith("{\n") || !text.endsWith("\n}\n"))
        return std::nullopt;
    QMap<QString, QByteArray> values;
    const qsizetype last = text.size() - 3;
    for (qsizetype start = 2, end = 0; start < last; start = end + 1) {
        end = text.indexOf('\n', start);
        // Every line but the last ends with a comma that is no part of the member. With the two
        // members "a": 1 and "b": 2, last is 16: the first line ends at 9 and has 9 - 2 - 1 = 6
        // bytes, the second 16 - 10 - 0 = 6.
        const qsizetype length = end - start - (end < last);
        const qsizetype colon = text.indexOf("\": ", start);
        // A key that itself contains a quote, colon and space is stored with a backslash before
        // that quote; its line is then parsed as a whole.
        const bool isLongText = length >= longText && colon > start && colon < start + longText / 2 &&
                                text[colon - 1] != '\\' && text[colon + 3] == '"' &&
                                text[start + length - 1] == '"';
        if (isLongText) {
            values.insert(QString::fromUtf8(text.mid(start + 1, colon - start - 1)),
                          text.mid(colon + 3, start + length - colon - 3));
            continue;
        }
        const auto member = parseJson('{' + text.mid(start, length) + '}');
        if (!member || member->size() != 1)
            return std::nullopt;
        values.insert(QString::fromStdString(member->begin().key()), storedForm(member->begin().value()));
    }
    return values;
}

/// A virus scanner or a backup may hold a file for a moment. None when it does so for longer.
std::optional<QByteArray> readPatiently(const QString& path) {
    constexpr int mostTries = 20;
    for (int tries = 0; tries < mostTries; ++tries) {
        QFile file(path);
        if (file.open(QIODevice::ReadOnly)) {
            QByteArray content = file.readAll();
            // readAll gives what it got even when it broke off, so only the error tells whether
            // the content is whole.
            if (file.error() == QFile::NoError)
                return content;
        }
        QThread::msleep(50);
    }
    return std::nullopt;
}

/// Their names end with the time.
void keepNewest(const QString& start, int count) {
    const QFileInfo info(start);
    const QStringList copies = info.dir().entryList({info.fileName() + '*'}, QDir::Files, QDir::Name);
    // Sorted by name, the oldest come first: of three copies with count 2 only index 0 goes, and
    // with fewer copies than count the loop does not run.
    for (int index = 0; index < copies.size() - count; ++index)
        info.dir().remove(copies[index]);
}

} // namespace

Preferences::Preferences(QString file)
    : writer_(std::make_shared<Writer>()) {
    writer_->file = file;
    retry_.setSingleShot(true);
    retry_.setInterval(retryMilliseconds);
    connect(&retry_, &QTimer::timeout, this, &Preferences::write);
    // Comes last, since it may mark the writer's file as unread or start a saving.
    load(file);
}

Preferences::~Preferences() {
    try {
        // Waits for a worker still in there, then writes what it missed. With nothing changed
        // since the last success, the revision is already written and the file stays untouched.
        writer_->write(values_, revision_);
    } catch (const Failure& failure) {
        logLine(QStringLiteral("保存设置失败: ") + failure.message());
    }
}

void Preferences::load(const QString& path) {
    QDir().mkpath(QFileInfo(path).path());
    if (!QFile::exists(path))
        return;
    const auto content = readPatiently(path);
    if (!content) {
        logLine(QStringLiteral("无法读取设置文件，保存前会先将它另存"));
        writer_->isUnread = true;
        return;
    }
    const QByteArray& text = *content;
    if (auto values = valuesOf(text)) {
        values_ = std::move(*values);
        return;
    }
    if (const auto all = parseJson(text); all && all->is_object()) {
        for (const auto& [key, value] : all->items())
            values_.insert(QString::fromStdString(key), storedForm(value));
        return;
    }
    try {
        // Has to come before changed(), which leads to the damaged file being replaced. A failed
        // copy is only logged, and the recovery goes on.
        saveFile(nameAside(path), withoutSecrets(text));
        keepNewest(path + QStringLiteral(".damaged-"), 2);
    } catch (const Failure& failure) {
        logLine(QStringLiteral("无法保留损坏的设置文件: ") + failure.message());
    }
    // Goes through the original text, not the masked copy, so tokens survive in values_. Lines
    // that are no single member, such as the braces, drop out.
    for (QByteArray line : text.split('\n')) {
        line = line.trimmed();
        if (line.endsWith(','))
            line.chop(1);
        const auto member = parseJson('{' + line + '}');
        if (member && member->size() == 1)
            values_.insert(QString::fromStdString(member->begin().key()), jsonBytes(member->begin().value()));
    }
    logLine(QStringLiteral("设置文件已损坏，已保留副本，恢复了 %1 项").arg(values_.size()));
    changed();
}

Json Preferences::value(const QString& key) const {
    const auto found = values_.find(key);
    return found == values_.end() ? Json() : parseJson(*found).value_or(Json());
}

std::optional<bool> Preferences::boolean(const QString& key) const {
    const Json stored = value(key);
    return stored.is_boolean() ? std::optional(stored.get<bool>()) : std::nullopt;
}

std::optional<qint64> Preferences::integer(const QString& key) const {
    const Json stored = value(key);
    return stored.is_number_integer() ? std::optional(stored.get<qint64>()) : std::nullopt;
}

std::optional<double> Preferences::number(const QString& key) const {
    const Json stored = value(key);
    return stored.is_number() ? std::optional(stored.get<double>()) : std::nullopt;
}

std::optional<QString> Preferences::text(const QString& key) const {
    const auto stored = unquoted(values_.value(key));
    return stored ? std::optional(QString::fromUtf8(*stored)) : std::nullopt;
}

std::optional<QStringList> Preferences::texts(const QString& key) const {
    const Json stored = value(key);
    if (!stored.is_array())
        return std::nullopt;
    QStringList texts;
    for (const Json& text : stored)
        if (text.is_string())
            texts.append(text.get<QString>());
    return texts;
}

std::optional<Json> Preferences::record(const QString& key) {
    const auto stored = unquoted(values_.value(key));
    if (!stored)
        return std::nullopt;
    auto parsed = parseJson(*stored);
    if (!parsed)
        setAside(key);
    return parsed;
}

Json Preferences::record(const QString& key, const Json& empty) {
    if (!contains(key))
        return empty;
    const auto stored = unquoted(values_.value(key));
    auto parsed = stored ? parseJson(*stored) : std::nullopt;
    if (parsed && parsed->type() == empty.type())
        return std::move(*parsed);
    setAside(key);
    return empty;
}

void Preferences::setAside(const QString& key) {
    logLine(QStringLiteral("已搁置无法读取的记录: ") + key);
    // Null when a long text was taken over unparsed and proves damaged; then its raw bytes are
    // kept as a text. The value under its own key stays until the owner overwrites it.
    const Json readable = value(key);
    set(QStringLiteral("damaged:") + key,
        readable.is_null() ? Json(values_.value(key).toStdString()) : readable);
}

QStringList Preferences::keys(const QString& prefix) const {
    QStringList keys;
    for (auto value = values_.lowerBound(prefix); value != values_.end() && value.key().startsWith(prefix);
         ++value)
        keys.append(value.key());
    return keys;
}

void Preferences::set(const QString& key, const Json& value) {
    const QByteArray stored = storedForm(value);
    if (values_.value(key) == stored)
        return;
    values_.insert(key, stored);
    changed();
}

void Preferences::remove(const QString& key) {
    if (values_.remove(key))
        changed();
}

void Preferences::changed() {
    ++revision_;
    write();
}

// One writeSoon at a time: a running one sees the raised revision_ and goes round again. The retry
// timer ends up here as well.
void Preferences::write() {
    if (!writing_ || writing_->isDone())
        writing_ = writeSoon();
}

Task<> Preferences::writeSoon() {
    // Lower than the revision after any change, so a retry enters the loop though nothing new was
    // set.
    int tried = 0;
    while (tried != revision_) {
        // Let the changes of one step gather first.
        Completer<> turn;
        QMetaObject::invokeMethod(
            this, [turn] { turn.complete(); }, Qt::QueuedConnection);
        co_await turn.task();
        // Taken together with the map, with no wait in between, so that the number fits the state.
        // Changes during the write raise revision_ past it and cause another round.
        tried = revision_;
        // The map is shared, not copied deep: a later set() detaches values_ and leaves the
        // worker's map as it was. The pointer keeps Writer alive without Preferences.
        const Task<> writing =
            inBackground([writer = writer_, values = values_, tried] { writer->write(values, tried); });
        try {
            co_await writing;
            failure_.clear();
        } catch (const Failure& failure) {
            if (failure_ != failure.message())
                logLine(QStringLiteral("保存设置失败: ") + failure.message());
            failure_ = failure.message();
            retry_.start();
        }
    }
}

Task<> Preferences::saved() {
    // Covers the rounds for changes made meanwhile. Between a failure and its retry nothing is
    // running, and the last reason is thrown at once.
    if (writing_)
        co_await *writing_;
    if (!failure_.isEmpty())
        throw Failure(QStringLiteral("保存设置失败: ") + failure_);
}
