/*
 * Enters a weapon and its ammunition into the host's catalogue on construction, then helps the
 * derived weapon with firing intervals, turns of the mounts, sounds and chance. The mount count
 * set from outside steers both VolleyOf and NextMount.
 */
#include "plugins/common/plugin_weapon.h"

#include <algorithm>
#include <limits>

#include "plugins/common/plugin_texts.h"

namespace tarmavox {
namespace {

constexpr int kEmptySound = 53;

}  // namespace

PluginWeapon::PluginWeapon(IWeaponTarmavoxInterface& host, WeaponFacts const& facts)
    : host_(host),
      facts_(facts),
      ammoId_(facts.identity.AmmunitionId()),
      name_(LoadPluginString(host, PluginText::kWeaponName)),
      iconPath_(std::string(host.GetWeaponsFolder()) + facts.icon) {
    // Comes last because it uses the members set up above.
    Register();
}

void PluginWeapon::Register() {
    // The descriptions below hold bare pointers into these strings, which live until Register
    // returns.
    std::string const description = LoadPluginString(host_, PluginText::kWeaponDescription);
    std::string const ammoName = LoadPluginString(host_, PluginText::kAmmoName);
    std::string const ammoDescription = LoadPluginString(host_, PluginText::kAmmoDescription);

    ItemDesc const weapon{.name = name_.c_str(),
                          .description = description.c_str(),
                          .smallBitmap = facts_.smallBitmap,
                          .largeBitmap = facts_.largeBitmap,
                          .price = facts_.price,
                          .category = kWeaponItem,
                          .mountKind = facts_.identity.mount};
    host_.RegisterItem(&facts_.identity.id, &weapon, &ammoId_);

    ItemDesc const ammo{.name = ammoName.c_str(),
                        .description = ammoDescription.c_str(),
                        .price = facts_.ammo.price,
                        .category = kAmmoItem};
    UniqueId const none;
    host_.RegisterItem(&ammoId_, &ammo, &none);

    AmmoTypeDesc type{ammoId_, ammo.name, ammo.description, facts_.ammo.word, facts_.ammo.maximum, 0, {}};
    // Entries without an amount are unused places in the array and are left out.
    for (AmmoPackSize const& size : facts_.ammo.packs)
        if (size.amount > 0) type.packSizes[type.packSizeCount++] = size;
    host_.RegisterAmmoType(&type);
}

PluginWeapon::Volley PluginWeapon::VolleyOf(IWeaponContext& context, double secondsPerMount) const {
    // Without mounts no interval ever passes, and the division below is never by zero.
    if (mountCount_ <= 0) return {std::numeric_limits<double>::infinity(), 0};
    // With 1 second and 4 mounts, linked ones fire 4 shots each second, the others 1 shot each
    // 0.25 seconds.
    return context.IsLinked() ? Volley{secondsPerMount, mountCount_}
                              : Volley{secondsPerMount / mountCount_, 1};
}

int PluginWeapon::NextMount() {
    int const mount = nextMount_++;
    // Also brings the turn back to 0 after the count has shrunk.
    if (nextMount_ >= mountCount_) nextMount_ = 0;
    return mount;
}

int PluginWeapon::ClickEmpty(IWeaponContext& context) {
    PlaySound(kEmptySound, PositionOf(context));
    return 0;
}

int PluginWeapon::Random() {
    // Unsigned, so overflow simply wraps. The seed of 1 gives 16838 first, and the same row
    // follows in each run.
    chance_ = chance_ * 1103515245 + 12345;
    return static_cast<int>(chance_ >> 16 & 0x7FFF);
}

double StrideRadiusOf(ITarmavoxObjectInterface& object) {
    // The oil slick halves its step until it is no longer than this, which a radius of 0 would
    // prevent.
    return std::max(1.0, RadiusOf(object));
}

}  // namespace tarmavox
