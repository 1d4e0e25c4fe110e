#include "platform/text/json.h"

#include <QJSEngine>
#include <gtest/gtest.h>

TEST(Json, ReadsWhatItFindsAndForgivesTheRest) {
    const Json record = *parseJson(
        QByteArray(R"({"b":"2","a":2.0,"i":7,"t":"文","n":null,"f":true,"l":["x",1],"o":{"k":1}})"));
    EXPECT_EQ(jsonText(record),
              R"({"b":"2","a":2.0,"i":7,"t":"文","n":null,"f":true,"l":["x",1],"o":{"k":1}})");
    EXPECT_EQ(textAt(record, "t"), "文");
    EXPECT_EQ(textAt(record, "i", "none"), "none");
    EXPECT_EQ(textAt(record, "n", "none"), "none");
    EXPECT_EQ(intAt(record, "b"), 2);
    EXPECT_EQ(intAt(record, "t", 5), 5);
    EXPECT_DOUBLE_EQ(numberAt(record, "a"), 2.0);
    EXPECT_TRUE(boolAt(record, "f"));
    EXPECT_FALSE(boolAt(record, "i"));
    const Json flags = *parseJson(QByteArray(R"({"a":true,"b":1,"c":1.0,"d":7,"e":"1"})"));
    EXPECT_TRUE(flagAt(flags, "a") && flagAt(flags, "b") && flagAt(flags, "c"));
    EXPECT_FALSE(flagAt(flags, "d") || flagAt(flags, "e") || flagAt(flags, "none"));
    EXPECT_EQ(textsAt(record, "l"), QStringList{"x"});
    EXPECT_TRUE(objectAt(record, "l").empty());
    EXPECT_EQ(intAt(Json::array(), "any", 3), 3);
    EXPECT_FALSE(parseJson(QByteArray("{\"cut")));
    EXPECT_FALSE(parseJson(QByteArray(80'000, '[') + QByteArray(80'000, ']')));
    EXPECT_TRUE(parseJson('[' + QByteArray("\"[\\\"[\",[],").repeated(300) + "1]"));
    EXPECT_EQ(variantToJson(jsonToVariant(record))["o"]["k"], 1);
    QJSEngine qml;
    const QJSValue throughQml = qml.toScriptValue(jsonToVariant(record));
    EXPECT_TRUE(variantToJson(QVariant::fromValue(throughQml))["i"].is_number_integer());
}
