// The host's side of a session: it answers searches and gives out the ids.
#include <algorithm>
#include <deque>
#include <random>

#include "platform/network/callers.h"
#include "platform/network/reliable_links.h"

namespace platform {
namespace {

using namespace session_wire;
using Link = ReliableLinks::Link;

// There are more links than callers because a link is taken before its hello has been read.
constexpr std::size_t kMostLinks = 2 * kMostCallers;  // whoever knocks needs one for a while
constexpr std::size_t kMostBytesUnderWay = 8 << 20;
constexpr std::size_t kMostBytesForCaller = 512 << 10;  // his welcome, and a while of play
constexpr std::uint32_t kDeadAfterMs = 4000;
constexpr int kMostEventsAtOnce = 256;  // a flood that is for nobody must not keep Receive from returning

// A new instance for each session lets Admit refuse a hello that was meant for an earlier one,
// even under the same name.
Guid RandomGuid() {
    std::random_device chance;
    Guid guid;
    for (std::uint8_t& byte : guid) byte = static_cast<std::uint8_t>(chance());
    return guid;
}

// A link goes through three stages. At first its entry in guests_ is 0; a good hello gives it an
// id and an entry in callers_; its first data moves the name to players_, and only then does it
// count as a player. What the game must hear of waits in arrived_ until Receive hands it out.
class HostedSession final : public Session {
public:
    HostedSession(Guid const& application, std::string name, int maxPlayers, PlayerName const& player)
        : question_(WriteQuestion(application)),
          offer_{RandomGuid(), std::move(name)},
          maxPlayers_(static_cast<std::size_t>(maxPlayers)),
          players_{{kHostId, player}},
          links_(kSessionPort, kMostLinks,
                 [this](auto datagram, IpAddress from) { return AnswerSearch(datagram, from); }) {}

    bool IsOpen() const { return static_cast<bool>(links_); }
    PlayerId LocalId() const override { return kHostId; }
    std::map<PlayerId, PlayerName> const& Players() const override { return players_; }
    void Sleep(Doorbell& bell) const override { links_.Sleep(bell); }

    // A message to all succeeds even when there is no guest; one to a single player needs a link
    // that takes it.
    bool Send(PlayerId to, std::span<const std::byte> data) override {
        return Tell(to, {Kind::kData, kHostId, data}) || to == kAllPlayers;
    }

    std::optional<SessionMessage> Receive() override {
        for (int i = 0; i < kMostEventsAtOnce && arrived_.empty(); ++i) {
            auto const event = links_.NextEvent();
            if (!event) break;
            Handle(*event);
        }
        // Laggards are looked for only when nothing else has arrived. Removing one may put a
        // message in the queue, so it is checked again below.
        if (arrived_.empty()) RemoveLaggards();
        if (arrived_.empty()) return std::nullopt;
        SessionMessage message = std::move(arrived_.front());
        arrived_.pop_front();
        return message;
    }

    bool DestroyPlayer(PlayerId player) override {
        auto const guest = std::ranges::find(guests_, player);
        // Every free link has 0 in guests_, so a search for 0 would find one of them.
        if (player == 0 || guest == guests_.end()) return false;
        Remove(static_cast<Link>(guest - guests_.begin()));
        return true;
    }

private:
    // He takes nobody's place, and the other guests don't hear of him.
    struct Caller {
        Link link;
        PlayerName name;
    };

    // The host counts, callers don't: with maxPlayers_ at 4 it is full once three guests have
    // spoken.
    bool IsFull() const { return players_.size() >= maxPlayers_; }

    // Whose program has died comes back long before his link ends, and takes his own place: that which has
    // been silent longest, or a friend behind the same router might lose his for a bad moment of the line.
    std::optional<Link> DeadLinkFrom(IpAddress address) const {
        // Of two players' links from this address, silent for 4500 and 6000 ms, the second is
        // chosen; one silent for exactly 4000 ms is not dead yet. Callers and free links are
        // passed over, as players_ doesn't hold them.
        std::optional<Link> dead;
        std::uint32_t longestMs = kDeadAfterMs;
        for (Link link = 0; link < kMostLinks; ++link) {
            if (!players_.contains(guests_[link]) || links_.AddressOf(link) != address) continue;
            if (links_.SilentMs(link) <= longestMs) continue;
            longestMs = links_.SilentMs(link);
            dead = link;
        }
        return dead;
    }

    // The links ask this about every datagram, and an empty answer passes it on to them. A full
    // session still makes its offer to an address with a dead link, because Admit will free that
    // place.
    Datagram AnswerSearch(std::span<const std::byte> datagram, IpAddress from) const {
        if (!std::ranges::equal(datagram, question_)) return {};
        return !IsFull() || DeadLinkFrom(from) ? WriteOffer(offer_) : Datagram();
    }

    // False when it reached nobody.
    bool Tell(PlayerId to, Packet const& packet, std::optional<Link> except = {}) {
        // Callers have an id in guests_ too, so what goes to all players reaches them as well.
        Datagram const bytes = WritePacket(packet);
        bool told = false;
        for (Link link = 0; link < kMostLinks; ++link)
            if (guests_[link] != 0 && link != except && (to == kAllPlayers || to == guests_[link]))
                told |= links_.Send(link, bytes);
        return told;
    }

    void Handle(ReliableLinks::Event const& event) {
        using enum ReliableLinks::Event::Kind;
        if (event.kind == kClosed) return Remove(event.link);
        if (event.kind == kOpened) return;
        auto const packet = ReadPacket(event.bytes);
        // Unlike a guest, the host only ignores what he can't read; the link stays.
        if (!packet) return;
        PlayerId const guest = guests_[event.link];
        if (guest == 0) return Admit(event.link, *packet);
        if (packet->kind != Kind::kData || packet->player != kHostId) return;
        if (auto const caller = std::ranges::find(callers_, event.link, &Caller::link);
            caller != callers_.end()) {
            // Several callers may be admitted for one last place. The first to send data gets it,
            // and the others are removed when they speak.
            if (IsFull()) return Remove(event.link);
            players_[guest] = caller->name;
            callers_.erase(caller);
            Tell(kAllPlayers, {Kind::kPlayerCreated, guest, WriteName(players_[guest])}, event.link);
            links_.LetTalk(event.link);
        }
        // The sender is taken from the link, not from the packet, whose player field names the
        // receiver on this way. So no guest can speak as another.
        arrived_.push_back({SessionMessage::Kind::kData, guest, {packet->rest.begin(), packet->rest.end()}});
    }

    void Admit(Link link, Packet const& hello) {
        auto const instance = std::as_bytes(std::span(offer_.instance));
        bool const meansUs = hello.kind == Kind::kHello && hello.rest.size() > instance.size() &&
                             std::ranges::equal(hello.rest.first(instance.size()), instance);
        auto const name = meansUs ? ReadName(hello.rest.subspan(instance.size())) : std::nullopt;
        if (!name) return Remove(link);
        // A dead link is given up only when its place is needed. The check after it refuses the
        // newcomer if there was none.
        if (auto const dead = DeadLinkFrom(links_.AddressOf(link)); dead && IsFull()) Remove(*dead);
        if (IsFull()) return Remove(link);
        // Has to come before the newcomer enters callers_, or he might be chosen to leave himself.
        MakeRoomFor(links_.AddressOf(link));

        PlayerId const id = lastId_ = NextCallersId(lastId_, [this](PlayerId taken) {
            return taken == kHostId || std::ranges::count(guests_, taken) > 0;
        });
        // Tell finds a link by its id, so this must be set before anything is sent to the
        // newcomer.
        guests_[link] = id;
        callers_.push_back({link, *name});
        links_.Welcome(link);
        // The players go before the welcome, because the guest stops waiting at the welcome and
        // must know them all by then. Other callers aren't among them; he hears of each when that
        // one first sends data.
        for (auto const& [otherId, otherName] : players_)
            Tell(id, {Kind::kPlayerCreated, otherId, WriteName(otherName)});
        Tell(id, {Kind::kWelcome, id});
        arrived_.push_back({SessionMessage::Kind::kPlayerCreated, id, {}, links_.AddressOf(link)});
    }

    void MakeRoomFor(IpAddress newcomer) {
        std::vector<IpAddress> addresses;
        for (Caller const& caller : callers_) addresses.push_back(links_.AddressOf(caller.link));
        // The addresses stand in the order of callers_, so the index fits both.
        if (auto const leaver = WhoMakesRoom(addresses, newcomer)) Remove(callers_[*leaver].link);
    }

    void Remove(Link link) {
        links_.Close(link);
        std::erase_if(callers_, [link](Caller const& caller) { return caller.link == link; });
        // The id is taken out before Tell, so nothing more is sent to the one who leaves. A link
        // without an id just closes; a caller's end is told to the game but not to the guests, who
        // never heard of him.
        PlayerId const id = std::exchange(guests_[link], 0);
        if (id == 0) return;
        if (players_.erase(id)) Tell(kAllPlayers, {Kind::kPlayerDestroyed, id});
        arrived_.push_back({SessionMessage::Kind::kPlayerDestroyed, id});
    }

    void RemoveLaggards() {
        for (Link link = 0; link < kMostLinks; ++link)
            if (links_.BytesUnderWay(link) >
                (players_.contains(guests_[link]) ? kMostBytesUnderWay : kMostBytesForCaller))
                Remove(link);
    }

    Datagram const question_;
    Offer const offer_;
    std::size_t const maxPlayers_;
    std::map<PlayerId, PlayerName> players_;
    PlayerId lastId_ = kHostId;
    std::array<PlayerId, kMostLinks> guests_{};  // 0 until he has said hello
    std::vector<Caller> callers_;                // those who have said nothing since, the oldest first
    std::deque<SessionMessage> arrived_;
    // Declared last, so that all the doorman reads through `this` is made before the links and
    // outlives them.
    ReliableLinks links_;
};

}  // namespace

std::unique_ptr<Session> Session::Create(Guid const& application, std::string name, int maxPlayers,
                                         PlayerName const& player) {
    auto session = std::make_unique<HostedSession>(application, std::move(name), maxPlayers, player);
    return session->IsOpen() ? std::move(session) : nullptr;
}

}  // namespace platform
