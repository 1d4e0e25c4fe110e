#pragma once

#include "app/core/app_context.h"
#include "platform/clock/clock.h"

/// The log file that a person can send when something broke: "logs/kivora_crash_logs.log" in the data
/// folder. Records gather in memory and are appended by a worker; they leave memory only once they are on
/// disk, and what is left when the program ends is written then. Addresses lose their secrets first.
class CrashLogService : public QObject {
    Q_OBJECT

public:
    CrashLogService(Clock& clock, const QString& dataFolder);
    ~CrashLogService() override;

    /// Starts the regular writing and notes that the program has started.
    void init();

    /// Written at once.
    Task<> logError(QString title, QString error, QString stackTrace = {});
    /// Written before it returns, from any thread: for the moment in which the program ends.
    void logLastError(const QString& title, const QString& error) const noexcept;
    /// Written with the next batch.
    void logInfo(const QString& title, const QString& content);
    Task<> flush();

    const QString& file() const { return file_; }
    static QString appVersionText();
    /// "0 B", "1.5 KB" …, or "未知".
    QString sizeText() const;
    /// The whole text, or the sentence that says why there is none.
    Task<QString> readAll();
    /// Fails with the reason when the file cannot be emptied.
    Task<> clear();
    /// Puts a copy into the downloads, ready to be sent. Fails with "导出日志失败: " and the reason.
    Task<> exportLog();

private:
    QString errorRecord(const QString& title, const QString& error, const QString& stackTrace) const;
    void append(QString record);
    Task<> writePending();

    Clock& clock_;
    QString file_;
    std::vector<QString> pending_;
    std::optional<Task<>> writing_;
    Timer timer_;
};
