/*
 * Prints the skill tables of the computer drivers at a debug console command. Registration hands
 * the debug window one command object, whose Run passes the typed line on to RunAICommand. That
 * function splits the line into words, looks the second one up in a constant table and prints the
 * matching skills level by level. Nothing is kept from one call to the next.
 */
#include "game/vehicles/drivers/ai_command.h"

#include "game/base/debug.h"
#include "game/vehicles/strategies/ai_skills.h"

namespace tarmavox {
namespace {

// The skills are held by reference, so a row points at the table itself and makes no copy. A new
// driver type needs just one more row here.
struct {
    char const* word;
    char const* name;
    AISkillTable const& skills;
} constexpr kTables[] = {{"speeder", "Speeder", kSpeederSkills},
                         {"hunter", "Hunter", kHunterSkills},
                         {"rogue", "Rogue", kRogueSkills},
                         {"racer", "Racer", kRacerSkills},
                         {"cop", "Cop", kCopSkills}};

void DumpAISkillTable(AISkillTable const& skills, char const* name) {
    // The level printed is the record's place in the table, counted from 0.
    for (int level = 0; AISkillRecord const& skill : skills) {
        DebugPrintf("%s level %d", name, level++);
        DebugPrintf(" - Firing Rate: %d", skill.firingRate);
        DebugPrintf(" - Following Speed: %d", skill.followSpeed);
        DebugPrintf(" - Hit Points: %d", skill.maxDamage);
        DebugPrintf(" - Tracking Missile Damage: %d", skill.trackingMissileDamage);
        DebugPrintf(" - Dumbfire Missile Damage: %d", skill.dumbfireMissileDamage);
        DebugPrintf(" - Machine Gun Damage: %d", skill.machineGunDamage);
        DebugPrintf(" - Mine Damage: %d", skill.mineDamage);
        DebugPrintf("%s", "");
    }
    DebugPrintf("--------------------------------");
}

class debug_ai_command : public debug_command {
public:
    debug_ai_command() : debug_command("ai", "ai [racer (chase delta) (skill variance)]") {}
    void Run(std::string const& line) override { RunAICommand(line); }
};

}  // namespace

void RunAICommand(std::string_view line) {
    std::vector<std::string> words;
    // The count is tested first, so that words[1] and words[2] exist when they are read. The first
    // word isn't looked at: "ai cop skills" is found by "cop" and "skills", and "reload" needs
    // "skills" behind it too.
    if (SplitWords(line, words) >= 3 && words[2] == "skills") {
        for (auto const& table : kTables)
            if (words[1] == table.word) return DumpAISkillTable(table.skills, table.name);
        // The tables never change.
        if (words[1] == "reload") return DebugPrintf("AI Skill Levels Reloaded");
    }
    // Reached by a line of fewer than three words as well as by an unknown second word.
    DebugPrintf("Unidentified AI command");
}

void RegisterAIDebugCommand() {
    // The window is given a pointer, so the command must outlive this call.
    static debug_ai_command command;
    DebugWindow::AddCommand(&command);
}

}  // namespace tarmavox
