#include "app/account/account.h"
#include "app/account/account_checks.h"
#include "app/account/account_dialogs.h"
#include "app/account/auth_page.h"
#include "app/account/change_email_page.h"
#include "app/account/sign_in.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQuickWindow>
#include <QTest>
#include <gtest/gtest.h>

namespace {

/// A client that speaks to the real service; its screens are made as QML makes them.
struct AccountTest : testing::Test {
    TestService service;
    TestClient client{service.origin(), {addAccount}};
    AuthSession& session = client.session;
    SignIn& signIn = client.context.get<SignIn>();

    template <class Screen> std::unique_ptr<Screen> create() {
        return client.create<Screen>("Kivora.Account");
    }
    /// What the person is told, once.
    QString told() {
        const QString text = client.notices.text();
        client.notices.dismiss();
        return text;
    }
    static void fill(std::initializer_list<std::pair<FormField*, QString>> fields) {
        for (const auto& [field, text] : fields)
            field->setText(text);
    }
};

} // namespace

TEST(AccountChecksTest, SayWhatIsWrong) {
    const auto replacement = [](const QString& text) {
        return checkReplacementEmail(text, "Li@example.com");
    };
    const struct {
        std::function<TextPair(const QString&)> check;
        const char* text;
        const char* problem;
    } cases[] = {
        {checkIdentifier, "  ", "请输入邮箱或用户名"},
        {checkUsername, "", "请输入用户名"},
        {checkUsername, "   ", "用户名不能为空或只包含空格"},
        {checkUsername, "li na", "用户名不能包含空格"},
        {checkUsername, " li ", ""},
        {checkEmail, "li@example.c", "请输入有效的邮箱地址"},
        {checkEmail, " li+tv@mail.example.com ", ""},
        {checkEmail, "li@example.com\nx", "请输入有效的邮箱地址"},
        {checkNewPassword, "12345", "密码长度至少6位"},
        {checkNewPassword, "123456", ""},
        {replacement, "li", "邮箱格式不正确"},
        {replacement, " LI@example.com", "新邮箱与当前邮箱相同"},
        {replacement, "na@example.com", ""},
    };
    for (const auto& [check, text, problem] : cases)
        EXPECT_EQ(check(text).chinese, problem) << text;

    EXPECT_EQ(invitationCodeIn("房间码：587178 注册时填我的邀请码 2B8BC2C9"), "2B8BC2C9");
    EXPECT_EQ(invitationCodeIn(" 2b8b"), " 2b8b");
}

TEST_F(AccountTest, ANewcomerRegistersAndSignsIn) {
    const auto page = create<AuthPage>();
    page->switchMode(AuthMode::register_);
    waitFor(page->registerAccount());
    EXPECT_EQ(page->username()->problem().chinese, "请输入用户名");
    EXPECT_EQ(told(), "");

    fill({{page->username(), "li"},
          {page->email(), "li@example.c"},
          {page->code(), "0"},
          {page->newPassword(), "secret-1"}});
    waitFor(page->sendRegisterCode());
    EXPECT_EQ(told(), "请输入正确的邮箱");
    page->email()->setText(" li@example.com ");
    waitFor(page->registerAccount());
    EXPECT_EQ(told(), "请先获取验证码");

    service.breakNext({.path = "/send-verify-code", .status = 502, .body = "<html>"});
    waitFor(page->sendRegisterCode());
    EXPECT_EQ(told(), "验证码发送失败");
    EXPECT_EQ(page->countdown(), 0);
    waitFor(page->sendRegisterCode());
    EXPECT_EQ(told(), "验证码已发送");
    EXPECT_EQ(page->countdown(), 60);
    client.clock.advance(1s);
    EXPECT_EQ(page->countdown(), 59);
    client.clock.advance(70s);
    EXPECT_EQ(page->countdown(), 0);

    waitFor(page->registerAccount());
    EXPECT_EQ(told(), "请阅读并同意用户协议和隐私政策");
    page->setProperty("hasAcceptedTerms", true);
    waitFor(page->registerAccount());
    EXPECT_EQ(told(), "验证码错误");
    EXPECT_EQ(page->username()->text(), "li");
    page->code()->setText(service.mailedCode("li@example.com"));
    waitFor(page->registerAccount());
    EXPECT_EQ(told(), "注册成功！请登录");
    EXPECT_EQ(page->mode(), AuthMode::login);
    EXPECT_EQ(page->identifier()->text(), "li@example.com");

    page->password()->setText("wrong");
    waitFor(page->signIn());
    EXPECT_EQ(told(), "用户名或密码错误");
    EXPECT_EQ(page->password()->text(), "wrong");
    page->password()->setText("secret-1");
    waitFor(page->signIn());
    EXPECT_TRUE(session.isSignedIn());
    EXPECT_EQ(told(), "");
}

TEST_F(AccountTest, AForgottenPasswordIsReplaced) {
    service.addUser("li", "li@example.com", "secret-1");
    const auto dialog = create<ResetPasswordDialog>();
    QString changed;
    QObject::connect(dialog.get(), &ResetPasswordDialog::done,
                     [&](const QString& email) { changed = email; });
    waitFor(dialog->requestResetCode());
    EXPECT_EQ(told(), "请输入邮箱");
    waitFor(dialog->confirmPasswordReset());
    EXPECT_EQ(told(), "请填写所有字段");
    dialog->email()->setText("nobody@example.com");
    waitFor(dialog->requestResetCode());
    EXPECT_EQ(told(), "该邮箱未注册");

    dialog->email()->setText("li@example.com");
    waitFor(dialog->requestResetCode());
    fill({{dialog->code(), service.mailedCode("li@example.com")}, {dialog->newPassword(), "12345"}});
    waitFor(dialog->confirmPasswordReset());
    EXPECT_EQ(told(), "密码长度至少6位");
    dialog->newPassword()->setText("secret-2");
    waitFor(dialog->confirmPasswordReset());
    EXPECT_EQ(changed, "li@example.com");
    waitFor(session.login("li", "secret-2"));
}

TEST_F(AccountTest, ACodeSignsInAndClosesWhatWasOpen) {
    service.addUser("li", "li@example.com", "secret-1");
    client.navigator.show("/login");
    client.navigator.show("CodeLoginDialog");
    const auto dialog = create<CodeLoginDialog>();
    waitFor(dialog->submitCodeLogin());
    EXPECT_EQ(told(), "请填写邮箱和验证码");
    dialog->email()->setText("li@example.com");
    waitFor(dialog->requestCodeLoginCode());
    dialog->leave();
    ASSERT_EQ(client.navigator.top()->name(), "ConfirmDialog") << "the code in the mail would be for nothing";
    client.navigator.top()->close();
    dialog->code()->setText("12");
    waitFor(dialog->submitCodeLogin());
    EXPECT_EQ(told(), "验证码错误");
    EXPECT_TRUE(client.navigator.top());
    dialog->code()->setText(service.mailedCode("li@example.com"));
    waitFor(dialog->submitCodeLogin());
    EXPECT_TRUE(session.isSignedIn());
    EXPECT_FALSE(client.navigator.top());
    waitFor(dialog->submitCodeLogin());
    EXPECT_TRUE(session.isSignedIn()) << "a double click";
}

TEST_F(AccountTest, ARefusalAfterTheScreenIsGoneIsToldByTheNext) {
    auto page = create<AuthPage>();
    fill({{page->identifier(), "li"}, {page->password(), "wrong"}});
    page->setProperty("hasAcceptedTerms", true);
    page->signIn();
    page.reset();
    EXPECT_TRUE(waitUntil([&] { return !signIn.isRunning(); }));
    page = create<AuthPage>();
    page->showPendingSignInError();
    EXPECT_EQ(told(), "用户名或密码错误");
    page->showPendingSignInError();
    EXPECT_EQ(told(), "");
}

TEST_F(AccountTest, WhoIsSignedOutByTheServiceLearnsWhy) {
    service.addUser("li", "li@example.com", "secret-1");
    waitFor(session.login("li", "secret-1"));
    service.breakNext({.path = "/users/me", .status = 401});
    service.breakNext({.path = "/auth/refresh", .status = 401});
    waitFor(session.refreshUserInfo());
    EXPECT_FALSE(session.isSignedIn());
    create<AuthPage>()->showPendingSignInError();
    EXPECT_EQ(told(), "登录已过期，请重新登录");
}

TEST_F(AccountTest, TheAddressChangesWithACodeSentToTheNewOne) {
    service.addUser("li", "li@example.com", "secret-1");
    waitFor(session.login("li", "secret-1"));
    const auto page = create<ChangeEmailPage>();
    int done = 0;
    QObject::connect(page.get(), &ChangeEmailPage::done, [&] { ++done; });
    fill({{page->newEmail(), "LI@example.com"}, {page->password(), "wrong"}, {page->code(), "1"}});
    waitFor(page->sendCodeToNewEmail());
    EXPECT_EQ(told(), "新邮箱与当前邮箱相同");
    page->newEmail()->setText("na@example.com");
    waitFor(page->sendCodeToNewEmail());
    EXPECT_EQ(told(), "密码错误");
    waitFor(page->confirmNewEmail());
    EXPECT_EQ(told(), "请先获取验证码");

    page->password()->setText("secret-1");
    waitFor(page->sendCodeToNewEmail());
    EXPECT_EQ(told(), "验证码已发送至 na@example.com");
    page->newEmail()->setText("other@example.com");
    waitFor(page->confirmNewEmail());
    EXPECT_EQ(told(), "邮箱已修改，请重新获取验证码");
    fill({{page->newEmail(), "NA@example.com"}, {page->code(), ' ' + service.mailedCode("na@example.com")}});
    waitFor(page->confirmNewEmail());
    EXPECT_EQ(done, 1) << told().toStdString();
    EXPECT_EQ(session.email().toLower(), "na@example.com");
}

TEST_F(AccountTest, EnterGoesOnFromTheConsentThatWasAskedFor) {
    const auto object = client.create(R"(import QtQuick; import Kivora.Account
        Window {
            property alias page: auth
            visible: true; width: 400; height: 100
            AuthPage { id: auth }
            ConsentRow { page: auth; width: 400 }
        })");
    auto* window = qobject_cast<QQuickWindow*>(object.get());
    auto* page = object->property("page").value<AuthPage*>();
    window->requestActivate();
    ASSERT_TRUE(waitUntil([&] { return window->isActive(); }));
    emit page->consentWanted();
    QTest::keyClick(window, Qt::Key_Space);
    EXPECT_TRUE(page->property("hasAcceptedTerms").toBool());
    QTest::keyClick(window, Qt::Key_Return);
    EXPECT_EQ(page->identifier()->problem().chinese, "请输入邮箱或用户名");
    QTest::mouseDClick(window, Qt::LeftButton, {}, {80, 20});
    EXPECT_FALSE(page->property("hasAcceptedTerms").toBool()) << "a double click on the words is one";
}
