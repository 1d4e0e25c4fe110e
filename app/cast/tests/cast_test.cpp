/*
 * Tests casting from single datagrams up to the open sheet. The first tests check parsing and text
 * building without a network; the later ones run the registry, the controller and the sheet
 * against a small HTTP server that plays the television. Time-outs and pauses are driven by
 * advancing the client's clock. The sheet tests announce devices by real multicast, and the last
 * one needs the gmediarender program.
 */
#include "app/cast/cast.h"
#include "app/cast/cast_picker.h"
#include "app/cast/ssdp_message.h"
#include "platform/http/tests/raw_server.h"
#include "platform/text/xml_element.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QNetworkInterface>
#include <QProcess>
#include <gtest/gtest.h>

namespace {

// The outer device is a plain box and the renderer is nested inside it, so taking the first device
// would give the wrong name and no services. The escaped ampersand in the name checks that text is
// decoded.
constexpr char boxDescription[] = R"(<?xml version="1.0"?>
<root xmlns="urn:schemas-upnp-org:device-1-0"><device><deviceType>urn:x:device:Basic:1</deviceType>
<friendlyName>盒子</friendlyName><deviceList><device>
<deviceType>urn:schemas-upnp-org:device:MediaRenderer:1</deviceType><friendlyName>客厅 &amp; 电视</friendlyName>
<serviceList><service><serviceType>urn:schemas-upnp-org:service:AVTransport:1</serviceType>
<serviceId>urn:upnp-org:serviceId:AVTransport</serviceId><controlURL>/control</controlURL></service></serviceList>
</device></deviceList></device></root>)";

/// A television that does what the test wants.
struct Television {
    QString address(const QString& path) const { return server.url(path); }

    /// By the name of the command; "" stands for the description. A missing one is never answered.
    QMap<QString, RawAnswer> answers = {{"", answer(200, boxDescription)},
                                        {"SetAVTransportURI", answer(200, "<ok/>")},
                                        {"Play", answer(200, "<ok/>")},
                                        {"GetTransportInfo", transportState("playing")}};
    // Declared after answers, so it is destroyed first and its handler cannot read a map that is
    // gone.
    RawServer server{[this](const QByteArray& request) {
        // 14 is the length of the text searched for. When it is absent, indexOf gives -1 and start
        // is 13, which marks a request for the description.
        const qsizetype start = request.indexOf("AVTransport:1#") + 14;
        // The command ends at the quote that closes the SOAPAction value.
        const QString command =
            start < 14 ? QByteArray() : request.mid(start, request.indexOf('"', start) - start);
        return answers.value(command, RawAnswer{{}, false});
    }};

    static RawAnswer transportState(const QByteArray& state) {
        return answer(200, "<s:E><CurrentTransportState>" + state + "</CurrentTransportState></s:E>");
    }
};

QString announcement(const QString& location, const char* kind = "ssdp:alive") {
    // Mixed case and stray blanks are deliberate: the parser has to even them out.
    return "NOTIFY * HTTP/1.1\r\nhost: x\r\nLocation:  " + location + " \r\nNts: " + kind + "\r\n\r\n";
}

} // namespace

TEST(Ssdp, ReadsWhatDevicesSay) {
    // A null location means that the text must be refused; an empty one means a valid message that
    // names no place. The second case checks that the last of two equal headers wins and that
    // lines without a name or a colon are skipped.
    const struct {
        const char* text;
        const char* location;
    } cases[] = {{"NOTIFY * HTTP/1.1\r\nlocation: http://tv/a.xml\r\n", "http://tv/a.xml"},
                 {"HTTP/1.1 200 OK\nLOCATION:http://a\nLocation: http://b\n: no\nnone", "http://b"},
                 {"M-SEARCH * HTTP/1.1\r\nST: x", ""},
                 {"GET / HTTP/1.1\r\nLOCATION: http://tv", nullptr},
                 {"", nullptr}};
    for (const auto& [text, location] : cases) {
        const auto message = SsdpMessage::parse(text);
        ASSERT_EQ(message.has_value(), location != nullptr) << text;
        if (message) {
            EXPECT_EQ(message->location(), location);
        }
    }
    // The kind of message is recognised whatever its case.
    EXPECT_TRUE(SsdpMessage::parse("NOTIFY x\nNTS: SSDP:ByeBye")->isByeBye());
    // Compared to the last byte, including the blank line at the end.
    EXPECT_EQ(SsdpMessage::search("ssdp:all", 1),
              "M-SEARCH * HTTP/1.1\r\nHOST: 239.255.255.250:1900\r\nST: ssdp:all"
              "\r\nMX: 1\r\nMAN: \"ssdp:discover\"\r\n\r\n");
}

TEST(DlnaDescription, FindsTheTelevisionInABox) {
    // The query contains a slash, which must not count as part of the folder.
    const auto description =
        DlnaDeviceDescription::parse(boxDescription, "http://10.0.0.2:80/dmr/desc.xml?a=/b");
    EXPECT_EQ(description.friendlyName, "客厅 & 电视");
    EXPECT_EQ(description.baseUrl, "http://10.0.0.2:80/dmr/");
    // The control address starts with a slash, so it replaces the folder /dmr/ instead of
    // following it.
    EXPECT_EQ(resolveControlUrl(description), "http://10.0.0.2:80/control");
    const auto parse = [](const QByteArray& xml) {
        return DlnaDeviceDescription::parse(xml, "http://tv:1/d.xml");
    };
    // A URLBase goes before the address of the document, and the blanks around it are dropped.
    EXPECT_EQ(parse("<root><URLBase> http://tv:2/x/ </URLBase><device/></root>").baseUrl, "http://tv:2/x/");
    EXPECT_EQ(parse("<root><device/></root>").baseUrl, "http://tv:1/");
    EXPECT_THROW(parse("<root/>"), Failure);
    EXPECT_THROW(parse("<root><device>"), Failure);
    // An entity declared by the document itself is expected to be refused, not expanded.
    EXPECT_THROW(parse("<!DOCTYPE r [<!ENTITY a \"bomb\">]><root><device>&a;</device></root>"), Failure);
}

TEST(DlnaCast, AddressesAndCommands) {
    using Service = DlnaDeviceDescription::Service;
    // A null address means that no control address may be found: the fourth service names none,
    // and the fifth is of another kind.
    const struct {
        Service service;
        const char* address;
    } cases[] = {{{"", "AVTransport", "ctl"}, "http://tv:1/dmr/ctl"},
                 {{"AVTransport:1", "", " /ctl "}, "http://tv:1/ctl"},
                 {{"", "AVTransport", "http://other:2/c"}, "http://other:2/c"},
                 {{"", "AVTransport", ""}, nullptr},
                 {{"", "RenderingControl", "/r"}, nullptr}};
    for (const auto& [service, address] : cases) {
        // One service per device, so the outcome hangs on it alone.
        const DlnaDeviceDescription device{"http://tv:1/dmr/", "电视", {service}};
        if (address) {
            EXPECT_EQ(resolveControlUrl(device), address);
        } else {
            EXPECT_THROW(resolveControlUrl(device), Failure);
        }
    }
    try {
        // The first service is listed by its id, the second by its type because its id is empty.
        // An empty address shows as (空).
        resolveControlUrl({"http://tv/", "电视", {{"", "AVTransport", ""}, {"Other", "", "/o"}}});
    } catch (const Failure& failure) {
        EXPECT_EQ(
            failure.message(),
            "DLNA 设备「电视」没有可用的 AVTransport 控制地址（设备声明的服务：AVTransport=(空)，Other=/o）");
    }

    // The command is parsed back instead of compared as text, which shows that the escaping can be
    // undone.
    const auto body =
        XmlElement::parse(buildSetAvTransportUriBody("http://a/V.M3U8?b&c", "猫 & 狗").toUtf8());
    EXPECT_EQ(body.all("CurrentURI").front()->allText(), "http://a/V.M3U8?b&c");
    // The metadata comes out of the first parse as text and needs a second one. Had it been
    // escaped only once, the ampersand in the title would break this.
    const auto didl = XmlElement::parse(body.all("CurrentURIMetaData").front()->allText().toUtf8());
    EXPECT_EQ(didl.all("dc:title").front()->allText(), "猫 & 狗");
    EXPECT_EQ(didlProtocolInfoFor("http://a/V.M3U8?b&c"), "http-get:*:application/vnd.apple.mpegurl:*");
    // An ending that appears only in the query must not decide the type.
    EXPECT_EQ(didlProtocolInfoFor("http://a/film?x=.mp4"), "http-get:*:*:*");
    EXPECT_TRUE(castCompatibilityHint("http://a/b.M4S?x").chinese.contains("分离流"));
    EXPECT_TRUE(castCompatibilityHint("http://a/b.mp4", true).chinese.contains("请求头"));
    EXPECT_TRUE(castCompatibilityHint("http://a/b.mp4").isEmpty());
}

TEST(RoomCast, TakesTheCurrentEpisode) {
    // The first case has an index written as 1.0. In the second, index 7 lies beyond two entries
    // and falls back to the last, titled 第2集 for want of a name. The third has an empty entry and
    // uses video_url, and a room without a name is titled 投屏. The last has fields of the wrong
    // type, which must not throw.
    const struct {
        const char* room;
        const char* url;
        const char* title;
    } cases[] = {
        {R"({"name": " 周五 ", "video_urls": [{"url": "a"}, {"url": "b", "name": "下"}], "current_episode": 1.0})",
         "b", "周五 - 下"},
        {R"({"name": "周五", "video_urls": [{"url": "a"}, {"url": "b"}], "current_episode": 7})", "b",
         "周五 - 第2集"},
        {R"({"video_urls": [{"url": ""}], "video_url": "v"})", "v", "投屏"},
        {R"({"name": "周五", "video_urls": "broken", "current_episode": "x"})", "", "周五"}};
    for (const auto& [text, url, title] : cases) {
        const Json room = *parseJson(QByteArray(text));
        EXPECT_EQ(currentEpisodeUrl(room), url);
        EXPECT_EQ(roomCastTitle(room), title);
    }
}

TEST(DlnaRegistry, KeepsWhatIsThereAndForgetsWhatIsGone) {
    TestClient client;
    Television television;
    DlnaDeviceRegistry registry(client.http, client.clock);
    int published = 0;
    QObject::connect(&registry, &DlnaDeviceRegistry::changed, &registry, [&] { ++published; });
    const QString first = television.address("/dmr/a.xml");
    const QString second = television.address("/dmr/b.xml");

    // A refused description must leave no device behind, yet must not block later attempts.
    television.answers[""] = answer(404);
    registry.handleSsdpText(announcement(first));
    // Arrives while the first fetch is still pending and so must not cause a request.
    registry.handleSsdpText(announcement(first));
    waitUntil([&] { return television.server.requests().size() == 1; });
    // Gives an unwanted second request time to arrive before the count is checked.
    runFor(100);
    EXPECT_EQ(television.server.requests().size(), 1) << "one question at a time";
    EXPECT_TRUE(registry.devices().empty());

    television.answers[""] = answer(200, boxDescription);
    registry.handleSsdpText(announcement(first));
    ASSERT_TRUE(waitUntil([&] { return registry.devices().size() == 1; }))
        << "the next announcement tries again";
    // Both documents lie in /dmr/, so they yield the same base address and therefore the same key.
    registry.handleSsdpText(announcement(second));
    // The three requests are the refused one, the one for a.xml and the one for b.xml.
    waitUntil([&] { return television.server.requests().size() == 3; });
    runFor(100);
    EXPECT_EQ(registry.devices().size(), 1u) << "the same device at another address";
    // Only the new device was published. The second location merely renewed it, and the clock has
    // not moved past the five-second pause.
    EXPECT_EQ(published, 1);

    // The farewell concerns a.xml alone; b.xml still leads to the device.
    registry.handleSsdpText(announcement(first, "SSDP:BYEBYE"));
    EXPECT_EQ(registry.devices().size(), 1u);
    client.clock.advance(100s);
    // Renews lastSeen at 100 s. At 200 s the silence is 100 s and the device stays; at 230 s it is
    // 130 s, over the limit of 120, and the timer drops it.
    registry.handleSsdpText(announcement(second));
    client.clock.advance(100s);
    EXPECT_EQ(registry.devices().size(), 1u);
    client.clock.advance(30s);
    EXPECT_TRUE(registry.devices().empty()) << "nothing was heard of it for two minutes";
}

namespace {

/// The sheet in a whole client, whose clock runs on while the test waits.
struct CastSheetTest : testing::Test {
    std::unique_ptr<CastPicker> open(const QString& url) {
        // The address is pasted into a QML string in single quotes, so it must not contain one.
        auto object =
            client.create("import Kivora.Cast\nCastDeviceDialog { route: null; title: '电影'; url: '" +
                          url.toUtf8() + "' }");
        return std::unique_ptr<CastPicker>(qobject_cast<CastPicker*>(object.release()));
    }
    // Moves the client's clock by 3 ms at each check, so its timers run on while real network
    // traffic is awaited.
    template <class Condition> bool waitWithClock(Condition condition) {
        return waitUntil([&] {
            client.clock.advance(3ms);
            return condition();
        });
    }
    QString told(CastPicker& picker, const QString& deviceName) {
        // Clears the previous message, which would otherwise end the wait below at once.
        client.notices.dismiss();
        if (!waitWithClock([&] { return picker.deviceNames().contains(deviceName); }))
            return "not found";
        // The row is looked up by name each time, since other devices of the network may be listed
        // too.
        picker.cast(int(picker.deviceNames().indexOf(deviceName)));
        waitWithClock([&] { return client.notices.isShown(); });
        return client.notices.text();
    }
    static void announce(const QString& text) {
        // A real datagram to the multicast group, so the listening socket of the search is tested
        // as well.
        QUdpSocket socket;
        socket.writeDatagram(text.toUtf8(), QHostAddress("239.255.255.250"), 1900);
    }

    // Declared before discovery, which is a reference into its context.
    TestClient client{addCast};
    DlnaDiscoveryHandle& discovery = client.context.get<DlnaDiscoveryHandle>();
};

} // namespace

TEST_F(CastSheetTest, SaysHowItWent) {
    Television television;
    // The ending .m4s makes the hint about separate streams appear whenever the video is accepted
    // but not seen playing.
    const auto picker = open("http://a/film.m4s");
    announce(announcement(television.address("/dmr/a.xml")));
    const QString name = "客厅 & 电视";
    // The answers build on each other, so the order counts. The first case changes nothing that
    // matters and plays. The next two spoil only the state request, so the video counts as sent.
    // Then Play fails, and at last SetAVTransportURI stays unanswered and times out before Play is
    // reached.
    const struct {
        const char* command;
        std::optional<RawAnswer> answer;
        const char* text;
    } cases[] = {{"Play", answer(200), "已开始投屏到 客厅 & 电视"},
                 {"GetTransportInfo", Television::transportState(" stopped"),
                  "电视已收到指令，但未开始播放（状态：STOPPED）；这是音视频分离流，电视通常无法直接播放"},
                 {"GetTransportInfo", answer(500),
                  "已发送投屏指令，但电视未返回播放状态；这是音视频分离流，电视通常无法直接播放"},
                 {"Play", answer(500, "忙"), "投屏失败: DLNA Play failed (500): 忙"},
                 {"SetAVTransportURI", std::nullopt, "投屏失败: 请求超时"}};
    for (const auto& [command, answer, text] : cases) {
        if (answer)
            television.answers[command] = *answer;
        else
            television.answers.remove(command);
        EXPECT_EQ(told(*picker, name), text);
    }
    EXPECT_FALSE(client.navigator.top()) << "no dialog stays open";
}

TEST_F(CastSheetTest, AVideoThatNeedsHeadersHasToPlayOn) {
    Television television;
    const Task<DlnaCastResult> casting = client.context.get<DlnaCastController>().castTo(
        {.description = DlnaDeviceDescription::parse(boxDescription, television.address("/dmr/a.xml"))},
        "http://a/b.mp4", "电影", 2s);
    // More than three requests means the address, Play and at least two questions about the state.
    // Without a proof the cast would have ended after the first question.
    EXPECT_TRUE(waitWithClock([&] { return television.server.requests().size() > 3; }));
    EXPECT_FALSE(casting.isDone());
    // Breaks the run of PLAYING before its 2 s are full, so the cast ends with the wait and only
    // as accepted.
    television.answers["GetTransportInfo"] = Television::transportState("STOPPED");
    EXPECT_TRUE(waitWithClock([&] { return casting.isDone(); }));
    EXPECT_EQ(waitFor(casting).state, DlnaCastState::accepted);
}

TEST_F(CastSheetTest, TheSearchRunsWhileOneIsOpen) {
    auto first = open("a");
    auto second = open("b");
    EXPECT_TRUE(first->isScanning());
    // The scan that the sheet shows has ended by now, but the sheet still holds the search.
    client.clock.advance(31s);
    EXPECT_FALSE(first->isScanning());
    // A second scan must not leave an additional hold behind, or the search would outlive both
    // sheets.
    first->scan();
    first.reset();
    EXPECT_TRUE(discovery.isRunning());
    second.reset();
    EXPECT_FALSE(discovery.isRunning());
    // A search that was stopped has to start again for the next sheet.
    first = open("a");
    EXPECT_TRUE(discovery.isRunning());
}

TEST_F(CastSheetTest, ARealRendererPlays) {
    TestService service;
    QTemporaryDir home;
    QProcess renderer;
    // A temporary home keeps the renderer's files out of the user's own.
    renderer.setProcessEnvironment([&] {
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert("HOME", home.path());
        return environment;
    }());
    // The process id tells this renderer from those of other runs on the same network.
    const QString name = "Bedroom " + QString::number(QCoreApplication::applicationPid());
    renderer.setProcessChannelMode(QProcess::MergedChannels);
    // The fake sinks let it play without a screen or a sound device.
    renderer.start("gmediarender", {"-f", name, "-u", QUuid::createUuid().toString(QUuid::WithoutBraces),
                                    "--gstout-audiosink=fakesink", "--gstout-videosink=fakesink"});
    // It announces itself a moment before it takes orders.
    QByteArray output;
    // The output is gathered over the checks, because the word may arrive in pieces.
    ASSERT_TRUE(waitUntil([&] { return (output += renderer.readAll()).contains("Ready"); }))
        << output.toStdString();

    const auto picker = open(service.origin() + "/media/lake.mp4");
    EXPECT_EQ(told(*picker, name), "已开始投屏到 " + name);
    // Killed, it cannot send a farewell, so it is still listed and the cast itself has to fail.
    renderer.kill();
    renderer.waitForFinished();
    EXPECT_TRUE(told(*picker, name).startsWith("投屏失败: ")) << "it is gone without a word";
}
