/*
 * Sends values through the codec in both directions and compares what comes out, then feeds it
 * bytes that it has to refuse and text that it has to repair.
 */
#include "engine/message_codec.h"

#include <gtest/gtest.h>

TEST(MessageCodec, CallsAndRepliesArriveAsTheyWereSent) {
    // The list that begins with 1 becomes an array; the last one, made of pairs that begin with a
    // text, becomes an object.
    const MessageValue values[] = {
        nullptr, true, 1, 1.5, "默认设备", {1, "二"}, {{"id", "a"}, {"name", "b"}}};
    for (const MessageValue& value : values) {
        const MethodCall call = decodeCall(encodeCall({"method", value}));
        EXPECT_EQ(call.method, "method");
        EXPECT_EQ(call.argument, value);
        EXPECT_STREQ(call.argument.type_name(), value.type_name());

        const MethodReply success = decodeReply(encodeReply(MethodReply::success(value)));
        EXPECT_EQ(success.kind, MethodReply::Kind::Success);
        EXPECT_EQ(success.value, value);
    }
    const MethodReply error = decodeReply(encodeReply(MethodReply::error("bad_args", "需要参数", 7)));
    EXPECT_EQ(error.kind, MethodReply::Kind::Error);
    EXPECT_EQ(error.errorCode, "bad_args");
    EXPECT_EQ(error.errorMessage, "需要参数");
    EXPECT_EQ(error.value, 7);
    EXPECT_EQ(decodeReply(encodeReply(MethodReply::notImplemented())).kind,
              MethodReply::Kind::NotImplemented);
}

TEST(MessageCodec, BrokenBytesAreRefusedAndBrokenTextIsCarried) {
    // The first two do not parse, [] is no object, {} has no method, and the last method is a
    // number.
    for (const char* bytes : {"", "{", "[]", "{}", R"({"method":1})"})
        EXPECT_THROW(decodeCall(bytes), std::invalid_argument) << bytes;
    // The last one names an error but lacks its message.
    for (const char* bytes : {"{", "7", "{}", R"({"error":"code"})"})
        EXPECT_THROW(decodeReply(bytes), std::invalid_argument) << bytes;
    // The byte FF cannot occur in UTF-8; EF BF BD is U+FFFD.
    EXPECT_EQ(decodeReply(encodeReply(MethodReply::success("a\xff"))).value, "a\xEF\xBF\xBD");
}
