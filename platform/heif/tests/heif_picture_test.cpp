#include "platform/heif/heif_picture.h"

#include <gtest/gtest.h>

TEST(HeifPictureTest, ReadsAPhotographAndRefusesWhatIsNone) {
    // 64 by 48 pixels, red above and blue below.
    const QByteArray photograph = QByteArray::fromBase64(
        "AAAAHGZ0eXBoZWljAAAAAG1pZjFoZWljbWlhZgAAAaptZXRhAAAAAAAAACFoZGxyAAAAAAAAAABwaWN0AAAAAAAAAAAAAAAA"
        "AAAAAA5waXRtAAAAAAACAAAAEGlkYXQAAAAAAEAAMAAAADhpbG9jAQAAAERAAAIAAQAAAAAAAAHOAAEAAAAAAAAAQAACAAEA"
        "AAAAAAAAAQAAAAAAAAAIAAAAOGlpbmYAAAAAAAIAAAAVaW5mZQIAAAEAAQAAaHZjMQAAAAAVaW5mZQIAAAAAAgAAZ3JpZAAA"
        "AADVaXBycAAAALNpcGNvAAAAc2h2Y0MBA3AAAAAAAAAAAAAe8AD8/fj4AAAPAyAAAQAYQAEMAf//A3AAAAMAkAAAAwAAAwAe"
        "ugJAIQABACdCAQEDcAAAAwCQAAADAAADAB6gIIEFlurkprmwIAAAAwAgAAADACEiAAEABkQBwXPAiQAAABRpc3BlAAAAAAAA"
        "AEAAAABAAAAAFGlzcGUAAAAAAAAAQAAAADAAAAAQcGl4aQAAAAADCAgIAAAAGmlwbWEAAAAAAAAAAgABAoECAAICA4QAAAAa"
        "aXJlZgAAAAAAAAAOZGltZwACAAEAAQAAAEhtZGF0AAAAPCgBrxOA9WciYbd0/LwROw/gaKCDI5FrmiAooVo6pYHddnveVzzI"
        "S6m2RFqTCPdH3kxKUZfzH7MaHPOF4A==");
    ASSERT_TRUE(isHeifPicture(photograph));
    const QImage picture = readHeifPicture(photograph, 64);
    ASSERT_EQ(picture.size(), QSize(64, 48));
    EXPECT_GT(picture.pixelColor(32, 2).red(), 180);
    EXPECT_GT(picture.pixelColor(32, 45).blue(), 180);

    EXPECT_TRUE(readHeifPicture(photograph, 63).isNull()) << "too large";
    EXPECT_TRUE(readHeifPicture(photograph.left(300), 64).isNull());
    EXPECT_FALSE(isHeifPicture("\x89PNG"));
}
