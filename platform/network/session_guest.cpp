// A guest's side of a session: one link, to the host.
#include "platform/clock.h"
#include "platform/network/reliable_links.h"

namespace platform {
namespace {

using namespace session_wire;

// The links object of a guest has a single place, so the link that Open takes is number 0.
constexpr ReliableLinks::Link kToHost = 0;
constexpr std::uint32_t kWelcomeWithinMs = 5000;
constexpr std::size_t kMostPlayers = 256;  // whatever a host says
constexpr std::size_t kMostBytesUnderWay = 8 << 20;

// Both Enter and Receive feed the events of the link to Handle: Enter until the host has given an
// id, Receive for as long as the session lasts. Once lost_ is set, nothing more is sent or
// understood.
class JoinedSession final : public Session {
public:
    // The hello has to be ready before Open, since Handle sends it as soon as the link is up.
    // Fails without a socket, when the link is lost, after five seconds, or when keepWaiting says
    // no.
    bool Enter(FoundSession const& found, PlayerName const& player, KeepWaiting const& keepWaiting) {
        if (!links_) return false;
        auto const instance = std::as_bytes(std::span(found.instance));
        hello_ = WriteName(player);
        // The host compares these first 16 bytes with his own instance and reads the rest as the
        // name.
        hello_.insert(hello_.begin(), instance.begin(), instance.end());
        links_.Open(found.host, kSessionPort);

        Doorbell silent;
        for (std::uint32_t const start = Milliseconds(); id_ == 0;) {
            if (lost_ || Milliseconds() - start > kWelcomeWithinMs) return false;
            // What Handle gives back is dropped here: players who came before the welcome are
            // found in Players() instead. The loop ends at the welcome, so later events are left
            // for Receive.
            if (auto const event = links_.NextEvent())
                Handle(*event);
            else if (keepWaiting())
                Sleep(silent);
            else
                return false;
        }
        // The host's list leaves out the newcomer himself, so he enters his own name.
        players_[id_] = player;
        return true;
    }

    PlayerId LocalId() const override { return id_; }
    std::map<PlayerId, PlayerName> const& Players() const override { return players_; }
    void Sleep(Doorbell& bell) const override { links_.Sleep(bell); }
    bool DestroyPlayer(PlayerId) override { return false; }

    // False also when more than 8 MiB wait to be acknowledged. That is checked before the new
    // message is counted, so the last one may go beyond the limit.
    bool Send(PlayerId to, std::span<const std::byte> data) override {
        return !lost_ && to == kHostId && links_.BytesUnderWay(kToHost) <= kMostBytesUnderWay &&
               links_.Send(kToHost, WritePacket({Kind::kData, to, data}));
    }

    std::optional<SessionMessage> Receive() override {
        while (auto const event = links_.NextEvent())
            if (auto message = Handle(*event)) return message;
        return std::nullopt;
    }

private:
    std::optional<SessionMessage> Handle(ReliableLinks::Event const& event) {
        // This makes kSessionLost come only once.
        if (lost_) return std::nullopt;
        switch (event.kind) {
            case ReliableLinks::Event::Kind::kOpened:
                links_.Send(kToHost, WritePacket({Kind::kHello, 0, hello_}));
                return std::nullopt;
            case ReliableLinks::Event::Kind::kReceived:
                if (auto const packet = ReadPacket(event.bytes)) return Understand(*packet);
                return Lose();
            default:
                return Lose();
        }
    }

    std::optional<SessionMessage> Understand(Packet const& packet) {
        switch (packet.kind) {
            case Kind::kData:
                return SessionMessage{
                    SessionMessage::Kind::kData, packet.player, {packet.rest.begin(), packet.rest.end()}};
            case Kind::kWelcome:
                // An id of 0 means "not welcomed yet" to Enter, so it can't be given out, and a
                // second welcome would change who this player is.
                if (id_ != 0 || packet.player == 0) return Lose();
                id_ = packet.player;
                return std::nullopt;
            case Kind::kPlayerCreated: {
                auto const name = ReadName(packet.rest);
                // With 256 names in the table another one ends the session, even if its id is
                // known already.
                if (!name || players_.size() >= kMostPlayers) return Lose();
                players_[packet.player] = *name;
                return SessionMessage{SessionMessage::Kind::kPlayerCreated, packet.player};
            }
            case Kind::kPlayerDestroyed:
                players_.erase(packet.player);
                return SessionMessage{SessionMessage::Kind::kPlayerDestroyed, packet.player};
            default:
                return Lose();
        }
    }

    // Also when the host talks nonsense.
    SessionMessage Lose() {
        lost_ = true;
        links_.Close(kToHost);
        return {SessionMessage::Kind::kSessionLost};
    }

    ReliableLinks links_{0, 1};
    Datagram hello_;
    PlayerId id_ = 0;
    bool lost_ = false;
    std::map<PlayerId, PlayerName> players_;
};

}  // namespace

// When Enter fails, the session is destroyed here, and its links may take a quarter of a second to
// say goodbye.
std::unique_ptr<Session> Session::Join(FoundSession const& found, PlayerName const& player,
                                       KeepWaiting const& keepWaiting) {
    auto session = std::make_unique<JoinedSession>();
    return session->Enter(found, player, keepWaiting) ? std::move(session) : nullptr;
}

}  // namespace platform
