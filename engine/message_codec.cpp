/*
 * Turns calls and replies into JSON text and back. A call is an object with method and argument; a
 * reply holds either a result or an error with message and details, and zero bytes stand for a
 * method that is not implemented. The decoders parse into an object of their own and then take the
 * values out of it by key.
 */
#include "engine/message_codec.h"

#include <stdexcept>

namespace {
// Names of devices and the like come from outside and may hold broken UTF-8; that must not lose the call.
std::string toBytes(const MessageValue& value) {
    // Writes one compact line. With the strict handler dump would throw at an invalid byte; here
    // U+FFFD takes its place.
    return value.dump(-1, ' ', false, MessageValue::error_handler_t::replace);
}

MessageValue toObject(std::string_view bytes) {
    // With exceptions turned off, broken text gives a discarded value. That is no object either,
    // so one check refuses both cases.
    MessageValue value = MessageValue::parse(bytes, nullptr, false);
    if (!value.is_object())
        throw std::invalid_argument("not a channel message");
    return value;
}

std::string takeText(MessageValue& object, const char* key) {
    const auto found = object.find(key);
    if (found == object.end() || !found->is_string())
        throw std::invalid_argument(std::string("a channel message without ") + key);
    return found->get<std::string>();
}

MessageValue takeValue(MessageValue& object, const char* key) {
    const auto found = object.find(key);
    // A missing key reads as null. A found value is moved out, so each key can be taken only once.
    return found == object.end() ? MessageValue() : std::move(*found);
}
} // namespace

MethodReply MethodReply::success(MessageValue value) { return {Kind::Success, std::move(value), {}, {}}; }

MethodReply MethodReply::error(std::string code, std::string message, MessageValue details) {
    return {Kind::Error, std::move(details), std::move(code), std::move(message)};
}

MethodReply MethodReply::notImplemented() { return {}; }

std::string encodeCall(const MethodCall& call) {
    return toBytes({{"method", call.method}, {"argument", call.argument}});
}

std::string encodeReply(const MethodReply& reply) {
    switch (reply.kind) {
    case MethodReply::Kind::Success:
        return toBytes({{"result", reply.value}});
    case MethodReply::Kind::Error:
        return toBytes(
            {{"error", reply.errorCode}, {"message", reply.errorMessage}, {"details", reply.value}});
    case MethodReply::Kind::NotImplemented:
        break;
    }
    return {};
}

MethodCall decodeCall(std::string_view bytes) {
    MessageValue object = toObject(bytes);
    return {takeText(object, "method"), takeValue(object, "argument")};
}

MethodReply decodeReply(std::string_view bytes) {
    if (bytes.empty())
        return MethodReply::notImplemented();
    MessageValue object = toObject(bytes);
    // An object with both error and result counts as an error. The three values may be taken in
    // any order, as each has its own key.
    if (object.contains("error"))
        return MethodReply::error(takeText(object, "error"), takeText(object, "message"),
                                  takeValue(object, "details"));
    if (!object.contains("result"))
        throw std::invalid_argument("a reply without a result");
    return MethodReply::success(takeValue(object, "result"));
}
