#include "platform/voice/gstreamer/ice_address.h"

#include <gtest/gtest.h>

TEST(IceAddress, TakesTheFormOfTheMediaLibrary) {
    EXPECT_EQ(stunAddress("stun:host:3478"), "stun://host:3478");
    EXPECT_EQ(stunAddress("turn:host"), std::nullopt);
    const IceServer server{{}, "1767225600:li", "a/b+c="};
    EXPECT_EQ(turnAddress("turn:host:3478?transport=udp", server),
              "turn://1767225600%3Ali:a%2Fb%2Bc%3D@host:3478?transport=udp");
    EXPECT_EQ(turnAddress("turns:host", server), "turns://1767225600%3Ali:a%2Fb%2Bc%3D@host");
    EXPECT_EQ(turnAddress("turn:", server), std::nullopt);
    EXPECT_EQ(mediaIds("v=0\r\na=mid:no\r\nm=audio 9\r\na=mid:0\r\nm=video 9\r\n"),
              QStringList({"0", QString()}));
}
