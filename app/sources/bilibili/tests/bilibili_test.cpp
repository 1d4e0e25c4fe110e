#include "app/sources/bilibili/bilibili_cookie_jar.h"

#include <gtest/gtest.h>

TEST(Cookies, AreReadFromTheirHeader) {
    EXPECT_EQ(parseCookieString("a=1; b = 2 ;c;=x;a=3"), (QMap<QString, QString>{{"a", "3"}, {"b", "2"}}));
    EXPECT_TRUE(parseCookieString("").isEmpty());
}
