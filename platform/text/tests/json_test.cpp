/*
 * Feeds one mixed record to the readers, then tries the limits of the parser and the way through
 * QML and back.
 */
#include "platform/text/json.h"

#include <QJSEngine>
#include <gtest/gtest.h>

TEST(Json, ReadsWhatItFindsAndForgivesTheRest) {
    const Json record = *parseJson(
        QByteArray(R"({"b":"2","a":2.0,"i":7,"t":"文","n":null,"f":true,"l":["x",1],"o":{"k":1}})"));
    // The same text must come back: "b" stays before "a", and 2.0 does not become 2.
    EXPECT_EQ(jsonText(record),
              R"({"b":"2","a":2.0,"i":7,"t":"文","n":null,"f":true,"l":["x",1],"o":{"k":1}})");
    EXPECT_EQ(textAt(record, "t"), "文");
    EXPECT_EQ(textAt(record, "i", "none"), "none");
    EXPECT_EQ(textAt(record, "n", "none"), "none");
    EXPECT_EQ(intAt(record, "b"), 2);
    EXPECT_EQ(intAt(record, "t", 5), 5);
    EXPECT_DOUBLE_EQ(numberAt(record, "a"), 2.0);
    EXPECT_TRUE(flagAt(record, "f"));
    const Json flags =
        *parseJson(QByteArray(R"({"yes":[true,1,1.0],"no":[false,0,"0"],"unsaid":[7,"1",null]})"));
    for (const Json& value : flags["yes"])
        EXPECT_TRUE(flagAt({{"is", value}}, "is", false)) << value;
    for (const Json& value : flags["no"])
        EXPECT_FALSE(flagAt({{"is", value}}, "is", true)) << value;
    // Both fallbacks must come through unchanged, which shows that the value itself decided
    // nothing.
    for (const Json& value : flags["unsaid"])
        EXPECT_TRUE(flagAt({{"is", value}}, "is", true) && !flagAt({{"is", value}}, "is")) << value;
    EXPECT_EQ(textsAt(record, "l"), QStringList{"x"});
    EXPECT_TRUE(objectAt(record, "l").empty());
    EXPECT_EQ(intAt(Json::array(), "any", 3), 3);
    EXPECT_FALSE(parseJson(QByteArray("{\"cut")));
    EXPECT_FALSE(parseJson(QByteArray(80'000, '[') + QByteArray(80'000, ']')));
    // The comparisons pass the limit long before the last of these members, so the refusal comes
    // without the long parse.
    QByteArray members = "{";
    for (int member = 0; member < 100'000; ++member)
        members += '"' + QByteArray::number(member) + "\":0,";
    EXPECT_FALSE(parseJson(members + "\"last\":0}")) << "would take 12 seconds";
    // Must be accepted: brackets inside texts and after an escaped quote do not count, and the 300
    // lists lie side by side, never deeper than level two.
    EXPECT_TRUE(parseJson('[' + QByteArray("\"[\\\"[\",[],").repeated(300) + "1]"));
    EXPECT_EQ(variantToJson(jsonToVariant(record))["o"]["k"], 1);
    QJSEngine qml;
    // Numbers in QML are doubles, yet "i" has to come back as a whole number.
    const QJSValue throughQml = qml.toScriptValue(jsonToVariant(record));
    EXPECT_TRUE(variantToJson(QVariant::fromValue(throughQml))["i"].is_number_integer());
}
