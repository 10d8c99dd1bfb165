// Pictures, names and voices: who is shown or heard is who is meant.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>

#include "audio/MasterAudioBank.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/fighter/PlayableCharacter.h"
#include "engine/object/Content.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/sound/SoundClip.h"
#include "engine/sprite/SheetFile.h"
#include "engine/sprite/SpriteAnimator.h"
#include "frontend/ending/CreditsParts.h"
#include "frontend/gallery/GalleryGrid.h"
#include "frontend/select/CharSelectSlot.h"
#include "gui/hud/AchievementPopup.h"
#include "items/Item.h"
#include "localization/LocalizationTool.h"
#include "stage/session/GameState.h"
#include "start/Game.h"

// Starts the game anew for each test, as gtest builds one fixture per test, and empties the world
// afterwards, so that nothing spawned by one test is found by World::FindAll in the next.
class Names : public testing::Test {
protected:
    Names() { Game::Start(); }
    ~Names() override {
        World::Clear(true);
        // A static flag outlives the objects of the world, so it is put back here lest the next
        // test in the same process begins inside an event.
        GameState::IsInEvent = false;
    }
    // Asks for the scene and changes to it at once. No frame is run here, so tests find the
    // objects as the scene sets them up.
    static void Enter(const std::string& scene) {
        Scenes::Load(scene);
        Scenes::ChangeIfAsked();
    }
};

// Compares the path that a gallery item would load with the frame its own sprite shows: a frame
// "x" must go with "LoadingImages/x". Inactive items are asked too, since not all need be visible
// at first.
TEST_F(Names, EachPictureOfTheGalleryOpensItself) {
    Enter("Gallery");
    int pictures = 0;
    for (const GalleryItem* item : World::FindAll<GalleryItem>(/*alsoInactive=*/true)) {
        if (item->IsEmpty()) continue;
        ++pictures;
        const std::string frame = item->Get<Sprite>()->CurrentFrame()->name;
        EXPECT_EQ(item->m_textureToLoadResourcesPath, "LoadingImages/" + frame) << item->m_name;
    }
    // Without a least number the test would also pass if the scene had no items, or if all of them
    // were empty.
    EXPECT_GT(pictures, 30);
}

// The name and the head belong to two objects: the text part sits on a child, the picture on its
// parent. The frame need only end with the name, so a prefix such as "head_boss_" does no harm.
TEST_F(Names, TheCreditsNameWhomTheyShow) {
    Enter("Credits");
    int heads = 0;
    for (const CreditsName* name : World::FindAll<CreditsName>(/*alsoInactive=*/true)) {
        // An entry, if given, goes before the file. Otherwise the part after the first slash
        // counts: "heads/tilt" gives "tilt". Without a slash, find returns npos, and npos + 1
        // wraps round to 0, so the whole file name is taken.
        const std::string who =
            name->entry.empty() ? name->file.substr(name->file.find('/') + 1) : name->entry;
        const std::string frame = name->Host().Parent()->Get<Sprite>()->CurrentFrame()->name;
        EXPECT_TRUE(frame.ends_with(who)) << who << " under " << frame;
        ++heads;
    }
    EXPECT_GT(heads, 25);
}

// Spawns each template under Items/ and derives the animation it should have on the ground from
// the template's own name. A new item whose animation is called otherwise fails here.
TEST_F(Names, EachThingLooksAsItIsCalled) {
    int things = 0;
    for (const std::string& path : Content::TemplateNames()) {
        if (!path.starts_with("Items/")) continue;
        const Item* thing = World::Spawn(path).Get<Item>();
        // Templates without an Item, an animator or a ground animation have nothing to compare and
        // are not counted as things.
        if (!thing || !thing->sprAnim_animator || thing->str_inGroundAnimation.empty()) continue;
        std::string look;  // "IceCream" is "ice_cream"
        // An underscore goes before each capital but the first, for which look is still empty.
        for (const char letter : path.substr(strlen("Items/"))) {
            if (std::isupper(letter) && !look.empty()) look += '_';
            look += char(std::tolower(letter));
        }
        // Tickets are named the other way round in the sheet: "PaperTicket" becomes
        // "paper_ticket", then "ticket_paper", and "ticket_paper_floor" is expected.
        if (look.ends_with("_ticket")) look = "ticket_" + look.substr(0, look.size() - strlen("_ticket"));
        EXPECT_EQ(thing->str_inGroundAnimation, look + "_floor");
        ++things;
    }
    EXPECT_GE(things, 16);
}

// Parses all files in both folders, also in those below them. The paths are relative, so the tests
// must run from the directory that holds content.
static std::vector<nlohmann::json> AllScenesAndTemplates() {
    std::vector<nlohmann::json> all;
    for (const char* folder : {"content/scenes", "content/templates"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
            if (file.is_regular_file()) {
                std::ifstream text(file.path());
                // The true lets the parser throw on malformed text, so a broken file fails the
                // test that reads it instead of being left out.
                all.push_back(nlohmann::json::parse(text, nullptr, true, /*ignore_comments=*/true));
            }
    return all;
}

// Walks through the whole tree and files each name under its boss type. As the names are a set,
// the same name in ten scenes leaves one entry, and a second spelling shows as a second one.
static void FindBossNames(const nlohmann::json& json, std::map<std::string, std::set<std::string>>& names) {
    if (json.is_object() && json.contains("bossType") && json.contains("bossName_EN"))
        names[json["bossType"]].insert(json["bossName_EN"].get<std::string>());
    // For an array, items() gives the indices as keys, so this one loop goes through lists and
    // objects alike. Plain values have nothing below them and end the descent.
    for (const auto& [key, value] : json.items())
        if (value.is_structured()) FindBossNames(value, names);
}

TEST_F(Names, EachBossHasOneNameWhereverHeIsFought) {
    std::map<std::string, std::set<std::string>> names;
    for (const nlohmann::json& json : AllScenesAndTemplates()) FindBossNames(json, names);
    std::set<std::string> all;
    for (auto& [boss, his] : names) {
        his.erase("...");  // before he has introduced himself
        EXPECT_EQ(his.size(), 1u) << boss;
        all.insert(*his.begin());
    }
    // The names are gathered in a set, so this also finds two bosses who share one: seven types
    // with one name used twice would give 6.
    EXPECT_EQ(all.size(), 7u);
}

// The buttons and rows of all menus, as their scenes call them, and the texts on them.
static void FindLabels(const nlohmann::json& json, const std::string& above,
                       std::vector<std::pair<std::string, std::string>>& labels) {
    using namespace nlohmann::literals;
    // The name handed down from above stays in force through arrays and through objects without a
    // name of their own.
    std::string name = above;
    if (json.is_object()) {
        const std::string own = json.value("name", above);
        // Objects called "Label" or "Action" only carry the text of something else. Their text is
        // therefore filed under the nearest named object above: a "Label" within "Options" gives
        // the pair of "Options" and the label's text id.
        const bool isLabel = own == "Label" || own == "Action";
        if (!isLabel) name = own;
        // With a JSON pointer, value() returns the empty default if a part of the path is missing,
        // so objects without such a component add nothing.
        const std::string text =
            isLabel ? json.value("/components/LocalizedTextMesh/referenceID"_json_pointer, "")
                    : json.value("/components/MenuButton/text"_json_pointer, "");
        if (!text.empty()) labels.emplace_back(name, text);
    }
    for (const auto& each : json)
        if (each.is_structured()) FindLabels(each, name, labels);
}

// Takes a copy, so the caller's text stays as it is. The letter goes in as unsigned char because
// toupper is undefined for negative values, which the bytes of accented letters can be.
static std::string InCapitals(std::string text) {
    std::ranges::transform(text, text.begin(),
                           [](unsigned char letter) { return char(std::toupper(letter)); });
    return text;
}

TEST_F(Names, EachButtonAndRowOfAMenuSaysWhatItIsCalled) {
    // Whose words depend on the question, or on what has happened.
    const std::set<std::string> answers{"Dismiss", "Confirm", "Cancel", "Close",
                                        "Leave",   "Done",    "Drop",   "Banner"};
    // The texts are compared with the English names of the objects, so the language has to be set
    // before the first GetText.
    LocalizationTool::InitWithLanguage(Language::English);
    std::vector<std::pair<std::string, std::string>> labels;
    for (const nlohmann::json& json : AllScenesAndTemplates()) FindLabels(json, "", labels);
    EXPECT_GT(labels.size(), 90u);
    for (const auto& [name, id] : labels) {
        // Left out are texts with no named object above them, the answers listed above, and one id
        // whose button is called otherwise.
        if (name.empty() || answers.contains(name) || id == "IDS_UPGRADE_SHOP_BUY") continue;
        // The id counts as well as the words on the screen, so a row may be called after either.
        // Only the text is put in capitals; an id matches by its capitals as written.
        const std::string said = id + " " + InCapitals(LocalizationTool::GetText(id));
        std::istringstream words(InCapitals(name));
        // One word of the name is enough, and only its first four letters: "Sound Volume" passes
        // if SOUN or VOLU occurs. So endings may differ, as in "Options" and "OPTION".
        const bool isSaid = std::any_of(
            std::istream_iterator<std::string>(words), {},
            [&](const std::string& word) { return said.find(word.substr(0, 4)) != std::string::npos; });
        EXPECT_TRUE(isSaid) << name << " says " << said;
    }
}

// How often each colour is in a picture, of all its pixels; the finest shades count as one.
using Colours = std::map<int, float>;
// Counts the colours within the frame's rectangle on its page and turns the counts into shares
// that add up to 1. A frame without opaque pixels gives an empty map, and then nothing is divided
// by zero.
static Colours ColoursOf(const Sheet& sheet, const SheetFrame& frame) {
    std::vector<uint8_t> pixels;
    const SheetPage& page = sheet.pages[size_t(frame.page)];
    // A page is held either packed or plain; both ways end in the same local buffer.
    page.packed.empty() ? void(pixels = page.pixels) : Unpack(page, pixels);
    Colours colours;
    float count = 0;
    for (int y = frame.y; y < frame.y + frame.height; ++y)
        for (int x = frame.x; x < frame.x + frame.width; ++x) {
            // Rows lie one after another: on a page 100 wide, x 3 and y 2 give place 203. An
            // indexed page has one byte there, a number in the default palette; another has four
            // bytes, from 812 on.
            const size_t place = size_t(y * page.width + x);
            const uint8_t* pixel =
                page.indexed ? sheet.palettes.at("default")[pixels[place]].data() : &pixels[4 * place];
            // Transparent pixels and soft edges are left out, as their colour says little about
            // the figure.
            if (pixel[3] < 250) continue;
            // Each channel is cut from 0..255 to 0..15 and takes four bits of the key: red 255,
            // green 128, blue 0 become 15, 8, 0, that is 0xF80.
            ++colours[(pixel[0] / 16) << 8 | (pixel[1] / 16) << 4 | pixel[2] / 16], ++count;
        }
    for (auto& [colour, share] : colours) share /= count;
    return colours;
}

// The sheet is read once and kept for all calls, as the tests below ask for many badges. Its
// frames are named by icon number, and the frame must exist, since the result of the search is
// used directly.
static Colours ColoursOfBadge(GameAchievement achievement) {
    static const Sheet badges = ReadSheet("build/content/sprites/achievements.sheet");
    const std::string frame = std::to_string(AchievementPopup::IconOf(achievement));
    return ColoursOf(badges, *std::ranges::find(badges.frames, frame, &SheetFrame::name));
}

// Adds up what two pictures have in common, colour by colour: 0 if they share none, 1 if the
// shares are equal. With red 0.6 and blue 0.4 against red 0.3 and green 0.7 the result is 0.3.
static float Likeness(const Colours& one, const Colours& other) {
    float common = 0;
    for (const auto& [colour, share] : one)
        if (const auto found = other.find(colour); found != other.end())
            common += std::min(share, found->second);
    return common;
}

// Finds out by colour who is on a badge: the portraits most like it must be those of the people it
// is for. Then the text of the achievement must name the same people.
TEST_F(Names, AchievementsShowWhomTheyAreFor) {
    using enum GameAchievement;
    const Sheet hud = ReadSheet("build/content/sprites/hud.sheet"),
                credits = ReadSheet("build/content/ending/credits.sheet");
    std::map<std::string, Colours> portraits;
    for (const auto& character : PlayableCharacterList::Get()) {
        const std::string& name = character->Host().Name();
        const auto frame = std::ranges::find(hud.frames, "portrait_" + name + "/0", &SheetFrame::name);
        // Characters without a portrait in this sheet are no candidates.
        if (frame != hud.frames.end()) portraits[name] = ColoursOf(hud, *frame);
    }
    // The bosses' heads come from the credits and are filed without their prefix, "head_boss_tilt"
    // as "tilt", so that both kinds of portrait compete in one map.
    for (const SheetFrame& frame : credits.frames)
        if (frame.name.starts_with("head_boss_"))
            portraits[frame.name.substr(strlen("head_boss_"))] = ColoursOf(credits, frame);
    using Shown = std::set<std::string>;
    // The names on the right are keys of the portraits: a character's object name, or what follows
    // "head_boss_".
    const std::pair<GameAchievement, Shown> cases[] = {{TalmsFullyUpgraded, {"rook"}},
                                                       {OkkoFullyUpgraded, {"tansy"}},
                                                       {GaspyFullyUpgraded, {"quill"}},
                                                       {VelmoFullyUpgraded, {"mungo"}},
                                                       {YrselFullyUpgraded, {"bruno"}},
                                                       {TulkaFullyUpgraded, {"kiko"}},
                                                       {VyxFullyUpgraded, {"dante"}},
                                                       {LysmarFullyUpgraded, {"ottilie"}},
                                                       {OrvinoFullyUpgraded, {"zeph"}},
                                                       {KeskarFullyUpgraded, {"marola"}},
                                                       {Lorvat66FullyUpgraded, {"vesper"}},
                                                       {FinishedWith4Core, {"rook", "tansy"}},
                                                       {FinishedWith4Girls, {"dante", "ottilie"}},
                                                       {FinishedWithBackers, {"marola", "zeph"}},
                                                       {FinishedWithLorvat66, {"vesper"}},
                                                       {BeatSrWilmaro, {"tilt"}},
                                                       {BeatDonaFizzia, {"tallow"}},
                                                       {BeatHardko, {"suds"}},
                                                       {BeatEspirro, {"tigro"}},
                                                       {BeatTatalmiro, {"gumbo"}},
                                                       {BeatCyberVelmo, {"volto"}}};
    for (const auto& [achievement, whom] : cases) {
        const Colours colours = ColoursOfBadge(achievement);
        // Sorted from the most alike downwards. It is a multimap so that two portraits with equal
        // likeness both stay in.
        std::multimap<float, std::string, std::greater<>> byLikeness;
        for (const auto& [name, its] : portraits) byLikeness.emplace(Likeness(its, colours), name);
        Shown shown;
        // Takes as many of the best as are expected: for two people the first two, in either
        // order, since sets are compared.
        for (const auto& [likeness, name] : byLikeness)
            if (shown.size() < whom.size()) shown.insert(name);
        EXPECT_EQ(shown, whom) << NameOf(achievement);
        if (achievement == FinishedWith4Core || achievement == FinishedWith4Girls) continue;  // whole crews
        for (Language language : {Language::English, Language::French, Language::Italian, Language::German,
                                  Language::Spanish})  // the Portuguese have names of their own
            for (std::string name : whom) {
                // The loop holds a copy of the name, so the capital does not get into the table:
                // "rook" is sought as "Rook".
                name[0] = char(std::toupper(name[0]));
                const std::string deed =
                    Content::Data("data/achievements")[NameOf(achievement)][size_t(language)];
                EXPECT_NE(deed.find(name), std::string::npos) << deed << ", " << NameOf(achievement);
            }
    }
}

TEST_F(Names, HarderCampaignsEarnBetterMetalAndATicketKeepsItsColour) {
    using enum GameAchievement;
    // The mean of each channel, on the scale from 0 to 15 that the colour keys use.
    struct Mean {
        float red = 0, green = 0, blue = 0;
    };
    // Takes the keys of ColoursOf apart again and weighs each channel by its share. The shift
    // binds more tightly than the &, so 0xF80 gives 15, 8 and 0.
    const auto meanOf = [](GameAchievement achievement) {
        Mean mean;
        for (const auto& [colour, share] : ColoursOfBadge(achievement))
            mean.red += share * float(colour >> 8), mean.green += share * float(colour >> 4 & 15),
                mean.blue += share * float(colour & 15);
        return mean;
    };
    const Mean green = meanOf(FinishedOkkoOnEasy), bronze = meanOf(FinishedOnNormal),
               silver = meanOf(FinishedOnHard), gold = meanOf(FinishedOnElite);
    // What is compared is mostly one channel with another, not fixed values, so a badge may be
    // redrawn a little lighter or darker.
    EXPECT_GT(green.green, green.red);
    // The 1 is a whole step of the sixteen, so a nearly grey badge does not pass as bronze.
    EXPECT_GT(bronze.red, bronze.green + 1);
    EXPECT_GT(silver.blue, silver.red);
    EXPECT_GT(gold.green, bronze.green);
    EXPECT_GT(gold.red, gold.blue);
    const Mean paper = meanOf(EnteredBonusStage1), neon = meanOf(EnteredBonusStage2);
    EXPECT_GT(paper.green, paper.red);
    EXPECT_GT(neon.red, neon.green);
}

TEST_F(Names, EverybodyLooksLikeThemselvesAlsoInIceOrOnFire) {
    for (const auto& character : PlayableCharacterList::Get())
        for (const std::string& path : {character->resourcePath, character->resourcePathVersus}) {
            // A character may lack one of the two versions.
            if (path.empty()) continue;
            const std::string& name = character->Host().Name();
            SceneObject& fighter = World::Spawn(path);
            // Both layers of a fighter must come from sheets with his own name; a body and an
            // element from two different people would fail here.
            EXPECT_EQ(fighter.Find("Body")->Get<Sprite>()->collection->Name(), "sprites/" + name);
            if (name == "hired_hand") continue;  // whom no element touches
            EXPECT_EQ(fighter.Find("Element")->Get<Sprite>()->collection->Name(), "elements/" + name);
        }
}

TEST_F(Names, EverybodyTalksWithTheirOwnHead) {
    std::map<std::string, std::string> owners;
    for (const auto& [name, speaker] : Content::Data("Dialogs/Speakers").items()) {
        const std::string head = speaker.value("head", "");
        if (head.empty()) continue;  // a loudspeaker
        // try_emplace keeps the first speaker filed for a head and returns that entry, so a second
        // speaker with the same head is compared with the first and fails.
        EXPECT_EQ(owners.try_emplace(head, name).first->second, name) << head;
        const bool isFighter = std::filesystem::exists("content/characters/" + name + ".json");
        // Checked both ways: whoever has a character file must use that head, and whoever has none
        // must not refer to one.
        EXPECT_EQ(head == "characters/" + name, isFighter) << name;
    }
}

TEST_F(Names, AnElementSoundsLikeItselfWhoeverBurstsIntoIt) {
    std::map<int, int> sounds;  // by the super that one has
    std::set<int> different;
    for (const auto& character : PlayableCharacterList::Get()) {
        if (!character->IsPlayable()) continue;
        const auto& fighter = *World::Spawn(character->resourcePath).Get<NormalPlayerController>();
        const PlayerAttacksInfo& attacks = fighter.attacks.info_attacks;
        const auto& burst = attacks.attackInfo_areaSpecialAttack->list_configurations.at(1)->audioS_hit;
        EXPECT_EQ(burst.enum_type, ATTACK_SFX::SPECIAL_HIT) << character->resourcePath;
        const int sound = burst.i_sfxIndex;
        const int element = attacks.list_specialLevel1.at(0);
        // The first fighter with an element sets its sound; each later one with the same element
        // must have that sound too.
        EXPECT_EQ(sounds.try_emplace(element, sound).first->second, sound) << character->resourcePath;
        different.insert(sound);
    }
    // Two elements with one sound would make this set the smaller: sounds 1, 2 and 2 for three
    // elements give 2 against 3.
    EXPECT_EQ(different.size(), sounds.size());
}

// Everybody has one voice, whatever happens.
TEST_F(Names, EverybodySpeaksWithHisOwnVoiceAndIsHeardAsStrongAsHeIs) {
    Enter("CharacterSelect");
    const auto& chosen = *World::FindFirst<PlayerSelectionAudioList>();
    MasterAudioBank& banks = *World::Spawn("Stage/AudioBanks").Get<MasterAudioBank>();
    // Several fighters may share a voice, but each bank must hold clips of the one voice given
    // here.
    for (auto [who, voice] :
         {std::pair{"rook", "hero"}, {"tansy", "bright"},  {"mungo", "deep"},   {"quill", "cool"},
          {"vesper", "cool"},        {"bruno", "deep"},    {"kiko", "squeaky"}, {"ottilie", "granny"},
          {"dante", "gruff"},        {"marola", "bright"}, {"zeph", "hero"},    {"nip", "squeaky"},
          {"dollop", "nasal"},       {"hush", "cool"},     {"clank", "robot"},  {"twine", "warm"},
          {"moxie", "warm"},         {"gristle", "gruff"}, {"sapo", "squeaky"}, {"brisk", "cool"},
          {"omen", "monstrous"},     {"tallow", "warm"}}) {
        SCOPED_TRACE(who);
        const auto& fighter = *World::Spawn(std::string("Fighters/") + who).Get<NormalPlayerController>();
        const auto* bank = dynamic_cast<PlayerAudioBank*>(banks.GetAudioBank(fighter.sounds.enum_bankId));
        // The bank is used through the pointer from here on, so a missing bank or one of another
        // type ends the test.
        ASSERT_TRUE(bank);
        // Puts the clip's name together: "hero" and "_pain_1" give "voice_hero_pain_1".
        const auto says = [&, whose = voice](const char* what) {
            return SoundClip::Load(std::string("voice_") + whose + what);
        };
        EXPECT_EQ(bank->list_receiveDamage.at(0), says("_pain_1"));
        EXPECT_EQ(bank->list_death.at(0), says("_death_1"));
        EXPECT_EQ(bank->list_genericVoices.at(0), says("_attack_1"));
        EXPECT_EQ(bank->list_specialVoices.at(0), says("_special"));
        EXPECT_EQ(bank->clip_win, says("_victory"));
        const PlayableCharacter& character = *PlayableCharacterList::GetCharacter(fighter.i_characterID);
        // Those who cannot be chosen have no entry to compare in the selection, and their blows
        // are not checked.
        if (!character.IsPlayable()) continue;
        EXPECT_EQ(chosen.audioList.at(size_t(character.characterID)).audios.at(0), bank->clip_win);
        // Level 3 is the middle: a fighter with 4 must have "hit_heavy_1" and "kick_heavy_1", one
        // with 2 the light ones.
        const char* weight = character.strLevel > 3 ? "heavy" : character.strLevel < 3 ? "light" : "medium";
        EXPECT_EQ(bank->list_genericHits.at(0), SoundClip::Load(std::string("hit_") + weight + "_1"));
        EXPECT_EQ(bank->list_kickHits.at(0), SoundClip::Load(std::string("kick_") + weight + "_1"));
    }
}
