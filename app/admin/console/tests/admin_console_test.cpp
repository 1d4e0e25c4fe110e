/*
 * Checks how sendAdminRequest sorts replies, using a TestService that is told before each request
 * what to answer. One table holds the accepted and the refused replies, and the loop compares the
 * message of the thrown Failure, refusedText included, with the expected one.
 */
#include "app/admin/console/admin_request.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

TEST(AdminRequest, WhatTheServiceDoesNotAcceptIsARefusalWithItsReason) {
    TestService service{{"--demo"}};
    TestClient client{service.origin(), {}};
    // The requests go out as the signed-in user, so the login comes first.
    waitFor(client.session.login("demo", "kivora-demo"));
    // A "detail" that is a list is passed over for the next reason with a text. The code "1" keeps
    // its quotes in the message, which tells it from the number.
    const struct {
        int status;
        const char* body;
        bool needsCode;
        const char* outcome;
    } cases[] = {
        {200, R"({"data": [1]})", false, ""},
        {201, R"({"id": 1})", false, ""},
        {200, "saved", false, ""},
        {200, R"({"success": false, "message": "键已存在"})", false, "保存失败: 键已存在"},
        {403, R"({"detail": "需要管理员权限", "message": "no"})", false, "保存失败: 需要管理员权限"},
        {422, R"({"detail": [{"loc": "key"}], "error": "格式"})", false, "保存失败: 格式"},
        {500, "", false, "保存失败: 500"},
        {200, R"({"code": 1})", true, ""},
        {200, R"({"code": "1"})", true, R"(保存失败: 响应码不为1: "1")"},
        {200, R"({"code": 0, "message": "忙"})", true, "保存失败: 忙"},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.body);
        service.breakNext({.path = "/api/admin/anything", .status = one.status, .body = one.body});
        // Stays empty when nothing is thrown, which is how the table marks an accepted reply.
        QString outcome;
        try {
            waitFor(sendAdminRequest(
                client.context,
                {.path = "/api/admin/anything", .refusedText = "保存失败: ", .needsCode = one.needsCode}));
        } catch (const Failure& failure) {
            outcome = failure.message();
        }
        EXPECT_EQ(outcome, one.outcome);
    }
}
