#pragma once

#include <nlohmann/json.hpp>

#include <string>
#include <string_view>

/// What a method call carries and answers: the same type as the application's Json.
using MessageValue = nlohmann::ordered_json;

/// One call on a channel between the host and the application.
struct MethodCall {
    std::string method;
    MessageValue argument;
};

struct MethodReply {
    enum class Kind { Success, Error, NotImplemented };

    Kind kind = Kind::NotImplemented;
    MessageValue value; ///< the result, or the details of an error
    std::string errorCode;
    std::string errorMessage;

    static MethodReply success(MessageValue value = nullptr);
    static MethodReply error(std::string code, std::string message, MessageValue details = nullptr);
    static MethodReply notImplemented();
};

std::string encodeCall(const MethodCall& call);
std::string encodeReply(const MethodReply& reply);

/// Both throw std::invalid_argument for bytes that are no such message.
MethodCall decodeCall(std::string_view bytes);
MethodReply decodeReply(std::string_view bytes);
