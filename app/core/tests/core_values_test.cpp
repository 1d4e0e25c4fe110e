#include "app/core/api_client.h"
#include "app/core/crash_log_service.h"
#include "app/core/deep_link_router.h"
#include "app/core/process_settings.h"
#include "app/core/unhandled_errors.h"
#include "tests/support/wait_for.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

#include <csignal>

TEST(DeepLinks, AreReadByTheirForms) {
    const QString api = "https://api.kivora.example";
    const struct {
        const char* link;
        std::optional<DeepLink> meant;
    } cases[] = {
        {"kivora://room/123456", DeepLink{"room", "123456"}},
        {"kivora://room/123456/more?x=1", DeepLink{"room", "123456"}},
        {"kivora://dynamic/summer", DeepLink{"dynamic", "summer"}},
        {"https://api.kivora.example/r/123456/extra", DeepLink{"room", "123456"}},
        {"https://api.kivora.example/d/%E5%A4%8F", DeepLink{"dynamic", "夏"}},
        {"https://api.kivora.example/r/", {}},
        {"https://api.kivora.example/x/123456", {}},
        {"https://other.example/r/123456", {}},
        {"kivora://room", {}},
        {"room/123456", {}},
    };
    for (const auto& [link, meant] : cases)
        EXPECT_EQ(parseDeepLink(link, api), meant) << link;
}

TEST(Tokens, ExpireAMinuteEarly) {
    const QDateTime now = QDateTime::fromSecsSinceEpoch(1'000'000);
    const auto token = [](const QByteArray& payload) {
        return "head." + payload.toBase64(QByteArray::Base64UrlEncoding | QByteArray::OmitTrailingEquals) +
               ".sign";
    };
    EXPECT_TRUE(isTokenExpiringSoon(token("{\"exp\":1000060}"), now));
    EXPECT_FALSE(isTokenExpiringSoon(token("{\"exp\":1000061}"), now));
    EXPECT_FALSE(isTokenExpiringSoon(token("{\"exp\":\"soon\"}"), now));
    EXPECT_FALSE(isTokenExpiringSoon("opaque", now));
}

TEST(ApiOrigin, IsSecureOrOnThisMachine) {
    EXPECT_EQ(acceptedApiOrigin("http://127.0.0.1:8787/"), "http://127.0.0.1:8787");
    EXPECT_FALSE(acceptedApiOrigin("https://example.org").isEmpty());
    EXPECT_TRUE(acceptedApiOrigin("http://example.org").isEmpty());
    EXPECT_TRUE(acceptedApiOrigin("example.org").isEmpty());
}

TEST(CrashLog, RecordsWhatNothingElseHandled) {
    QTemporaryDir folder;
    TestClock clock;
    CrashLogService log(clock, folder.path());
    const UnhandledErrors errors(log);
    Timer timer(clock, [] { throw Failure("in a timer"); });
    timer.once(1s);
    clock.advance(1s);
    const auto error = std::make_exception_ptr(Failure("at the end"));
    EXPECT_EXIT([&]() noexcept { std::rethrow_exception(error); }(), testing::KilledBySignal(SIGABRT), "");
    const QString text = waitFor(log.readAll());
    EXPECT_EQ(text.count("标题: Zone错误"), 2) << text.toStdString();
    EXPECT_TRUE(text.contains("错误: in a timer") && text.contains("错误: at the end"));
}

TEST(CrashLog, KeepsRecordsUntilTheyAreOnDisk) {
    QTemporaryDir folder;
    TestClock clock;
    {
        CrashLogService log(clock, folder.path());
        EXPECT_EQ(log.sizeText(), "0 B");
        EXPECT_EQ(waitFor(log.readAll()), "暂无日志记录");
        log.init();
        waitFor(log.logError("Zone错误", "failed: https://host/ws?x=1&token=abc"));
        const QString text = waitFor(log.readAll());
        EXPECT_TRUE(text.contains("标题: 应用启动"));
        EXPECT_TRUE(text.contains("错误: failed: https://host/ws?x=1&token=***\n"));
        EXPECT_TRUE(text.contains("无堆栈信息"));
        waitFor(log.clear());
        log.logInfo("last", "words");
    }
    CrashLogService log(clock, folder.path());
    const QString text = waitFor(log.readAll());
    EXPECT_TRUE(text.startsWith(
        "=== 信息日志 ===\n时间: 2026-03-06 20:00:00\n标题: 日志清理\n内容: 所有日志已清空\n"));
    EXPECT_TRUE(text.contains("words")) << "written as the program ended";
}
