#include "app/core/crash_log_service.h"

#include "app/core/version.h"
#include "platform/files/files.h"
#include "platform/machine/machine.h"
#include "platform/saved_file/saved_file.h"
#include "platform/text/amount_text.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

namespace {

constexpr qint64 trimAbove = 5 * 1024 * 1024;
constexpr int linesBeforeTrim = 1000;
constexpr int linesAfterTrim = 500;
/// While the disk takes nothing, the oldest records go first.
constexpr size_t mostPending = 1000;

void trim(const QString& path) {
    QFile file(path);
    if (file.size() <= trimAbove || !file.open(QIODevice::ReadOnly))
        return;
    const QList<QByteArray> lines = file.readAll().split('\n');
    if (lines.size() <= linesBeforeTrim)
        return;
    try {
        saveFile(path, lines.last(linesAfterTrim).join('\n'));
    } catch (const Failure& failure) {
        logLine(QStringLiteral("清理旧日志失败: ") + failure.message());
    }
}

void appendToFile(const QString& path, const QByteArray& text) {
    QDir().mkpath(QFileInfo(path).path());
    trim(path);
    QFile file(path);
    if (!file.open(QIODevice::Append) || file.write(text) != text.size() || !file.flush())
        throw Failure(file.errorString());
}

/// Copies the log to where a person finds it again, and shows it there.
void exportTo(const QString& log, const QString& name) {
    QFile file(log);
    if (!file.exists())
        throw Failure(QStringLiteral("没有找到日志文件"));
    if (!file.open(QIODevice::ReadOnly))
        throw Failure(file.errorString());
    const QDir folder(QString::fromStdString(downloadsFolder()));
    folder.mkpath(QStringLiteral("."));
    saveFile(folder.filePath(name), file.readAll());
    try {
        showInFolder(folder.filePath(name).toStdString());
    } catch (const std::runtime_error& error) {
        logLine(QStringLiteral("无法显示导出的日志: ") + QString::fromUtf8(error.what()));
    }
}

QByteArray batch(const std::vector<QString>& records) {
    QStringList texts(records.begin(), records.end());
    return texts.join('\n').toUtf8();
}

QString deviceInformation() {
    return QStringLiteral("平台: windows\n版本: %1\n是否调试模式: false\n")
        .arg(QString::fromStdString(systemVersionText()));
}

} // namespace

CrashLogService::CrashLogService(Clock& clock, const QString& dataFolder)
    : clock_(clock)
    , file_(QDir(dataFolder).filePath("logs/kivora_crash_logs.log"))
    , timer_(clock, [this] { flush(); }) {}

CrashLogService::~CrashLogService() {
    if (pending_.empty())
        return;
    try {
        appendToFile(file_, batch(pending_));
    } catch (const Failure& failure) {
        logLine(QStringLiteral("刷新日志失败: ") + failure.message());
    }
}

void CrashLogService::init() {
    timer_.every(30s);
    logInfo(QStringLiteral("应用启动"), QStringLiteral("应用版本: ") + appVersionText());
    flush();
}

QString CrashLogService::appVersionText() {
    return QStringLiteral("%1+%2").arg(QLatin1String(kivoraVersion), QLatin1String(kivoraBuildNumber));
}

QString CrashLogService::errorRecord(const QString& title, const QString& error,
                                     const QString& stackTrace) const {
    return QStringLiteral("=== 错误日志 ===\n时间: %1\n标题: %2\n错误: %3\n设备信息: %4\n"
                          "堆栈跟踪:\n%5\n==================\n")
        .arg(clock_.now().toString("yyyy-MM-dd HH:mm:ss"), title, redactAddress(error), deviceInformation(),
             stackTrace.isEmpty() ? QStringLiteral("无堆栈信息") : redactAddress(stackTrace));
}

Task<> CrashLogService::logError(QString title, QString error, QString stackTrace) {
    append(errorRecord(title, error, stackTrace));
    return flush();
}

void CrashLogService::logLastError(const QString& title, const QString& error) const noexcept {
    try {
        appendToFile(file_, errorRecord(title, error, {}).toUtf8());
    } catch (...) {
        // The program ends anyway.
    }
}

void CrashLogService::logInfo(const QString& title, const QString& content) {
    append(QStringLiteral("=== 信息日志 ===\n时间: %1\n标题: %2\n内容: %3\n==================\n")
               .arg(clock_.now().toString("yyyy-MM-dd HH:mm:ss"), title, redactAddress(content)));
    if (pending_.size() > 10)
        flush();
}

void CrashLogService::append(QString record) {
    if (pending_.size() >= mostPending && (!writing_ || writing_->isDone()))
        pending_.erase(pending_.begin());
    pending_.push_back(std::move(record));
}

Task<> CrashLogService::flush() {
    if (!writing_ || writing_->isDone())
        writing_ = writePending();
    return *writing_;
}

Task<> CrashLogService::writePending() {
    while (!pending_.empty()) {
        const size_t count = pending_.size();
        const Task<> written =
            inBackground([path = file_, text = batch(pending_)] { appendToFile(path, text); });
        try {
            co_await written;
        } catch (const Failure& failure) {
            logLine(QStringLiteral("刷新日志失败: ") + failure.message());
            co_return;
        }
        pending_.erase(pending_.begin(), pending_.begin() + std::ptrdiff_t(count));
    }
}

QString CrashLogService::sizeText() const {
    const QFileInfo file(file_);
    return ::sizeText(file.exists() ? double(file.size()) : 0);
}

Task<QString> CrashLogService::readAll() {
    co_await flush();
    const Task<QString> text = inBackground([path = file_] {
        QFile file(path);
        if (!file.exists())
            return QStringLiteral("暂无日志记录");
        if (!file.open(QIODevice::ReadOnly))
            return QStringLiteral("读取日志失败: ") + file.errorString();
        return QString::fromUtf8(file.readAll());
    });
    co_return co_await text;
}

Task<> CrashLogService::clear() {
    co_await flush();
    const Task<> emptied = inBackground([path = file_] {
        QFile file(path);
        if (!file.open(QIODevice::WriteOnly | QIODevice::Truncate)) {
            logLine(QStringLiteral("清空日志失败: ") + file.errorString());
            throw Failure(file.errorString());
        }
    });
    co_await emptied;
    logInfo(QStringLiteral("日志清理"), QStringLiteral("所有日志已清空"));
}

Task<> CrashLogService::exportLog() {
    co_await flush();
    const QString name =
        QStringLiteral("kivora日志 %1.log").arg(clock_.now().toString(QStringLiteral("yyyyMMdd-HHmmss")));
    const Task<> exported = inBackground([path = file_, name] { exportTo(path, name); });
    try {
        co_await exported;
    } catch (const Failure& failure) {
        throw Failure(QStringLiteral("导出日志失败: ") + failure.message());
    }
}
