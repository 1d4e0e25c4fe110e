/*
 * Finds devices by SSDP through two UDP sockets: one joins the multicast group on port 1900 and
 * hears announcements, the other sends searches and hears their answers. Both hand what they
 * receive to the registry as text. The constructor opens the sockets, sends the first burst and
 * starts a timer that sends another one every two seconds.
 */
#include "app/cast/dlna_cast_service.h"

#include "app/cast/ssdp_message.h"

#include <QNetworkDatagram>
#include <QNetworkInterface>

namespace {

const QHostAddress group(QStringLiteral("239.255.255.250"));
constexpr quint16 ssdpPort = 1900;

const QString everything = QStringLiteral("ssdp:all");
const QString renderers = QStringLiteral("urn:schemas-upnp-org:device:MediaRenderer:1");
const QString transports = QStringLiteral("urn:schemas-upnp-org:service:AVTransport:1");

/// Each network that the machine is part of.
QList<QNetworkInterface> networks() {
    QList<QNetworkInterface> found;
    for (const QNetworkInterface& network : QNetworkInterface::allInterfaces()) {
        const auto addresses = network.addressEntries();
        // The group and both sockets are IPv4, so a network without such an address is of no use
        // here.
        const bool hasIpv4 =
            std::any_of(addresses.begin(), addresses.end(), [](const QNetworkAddressEntry& entry) {
                return entry.ip().protocol() == QAbstractSocket::IPv4Protocol;
            });
        if (hasIpv4 && network.flags().testFlag(QNetworkInterface::IsUp))
            found.append(network);
    }
    return found;
}

} // namespace

DlnaCastService::DlnaCastService(HttpClient& http, Clock& clock)
    : clock_(clock)
    , registry_(http, clock)
    , burstTimer_(clock, [this] { sendBurst(); }) {
    // A socket can join a group only once it is bound, so this comes before joinGroup.
    bind(listenSocket_, ssdpPort);
    joinGroup();
    // Port 0 lets the system pick a free one.
    bind(searchSocket_, 0);
    sendBurst();
    burstTimer_.every(2s);
}

void DlnaCastService::bind(QUdpSocket& socket, quint16 port) {
    // Other programs of this machine listen on the same port.
    if (!socket.bind(QHostAddress::AnyIPv4, port, QUdpSocket::ShareAddress | QUdpSocket::ReuseAddressHint))
        throw Failure(socket.errorString());
    // One hop keeps the searches within the local network.
    socket.setSocketOption(QAbstractSocket::MulticastTtlOption, 1);
    connect(&socket, &QUdpSocket::readyRead, this, [this, &socket] { receive(socket); });
}

void DlnaCastService::joinGroup() {
    bool hasJoined = false;
    // The operator does not short-circuit, so the remaining networks are joined after a first
    // success. One success is enough.
    for (const QNetworkInterface& network : networks())
        hasJoined |= listenSocket_.joinMulticastGroup(group, network);
    // Leaves the choice of the network to the system when none of the listed ones could be joined.
    if (!hasJoined && !listenSocket_.joinMulticastGroup(group))
        throw Failure(listenSocket_.errorString());
}

void DlnaCastService::receive(QUdpSocket& socket) {
    // Read until empty: Qt does not signal again while a datagram is left unread.
    while (socket.hasPendingDatagrams())
        registry_.handleSsdpText(QString::fromLatin1(socket.receiveDatagram().data()).trimmed());
}

Task<> DlnaCastService::sendBurst() {
    // Counted before the first pause. Burst 0 asks for all three targets, 30 ms apart; later ones
    // ask for one each.
    const int burst = burstCount_++;
    if (burst == 0) {
        search(everything, 1);
        co_await clock_.wait(30ms);
        search(renderers, 1);
        co_await clock_.wait(30ms);
        search(transports, 1);
    } else {
        // Bursts 1 to 4 alternate between renderers and transports, and burst 5 asks for
        // everything again.
        const QString targets[] = {everything, renderers, transports, renderers, transports};
        search(targets[burst % 5], 3);
    }
}

void DlnaCastService::search(const QString& target, int seconds) {
    const QByteArray message = SsdpMessage::search(target, seconds);
    // The system would send it to its first network alone, and the television may be in another.
    for (const QNetworkInterface& network : networks()) {
        searchSocket_.setMulticastInterface(network);
        searchSocket_.writeDatagram(message, group, ssdpPort);
    }
}
