// The conversations of a stage, as a file of content/Dialogs/ tells them.
#pragma once

#include "engine/object/Read.h"

// Content names speakers as content/Dialogs/Speakers.json does; the game knows them by number.
struct Speaker {
    static constexpr int FIRST_ENEMY = 50;
    int id = 0;
    std::string name, namePortuguese;
    float pitch = 1;  // of the sound of its letters

    static const Speaker* Find(int id);
};

class DialogData {
public:
    // Bit k of a mask is the character k + 1.
    enum Players {
        Talms = 1,
        Okko = 2,
        Velmo = 4,
        Gaspor = 8,
        Lorvat66 = 16,
        Yrselh = 32,
        Tulka = 64,
        Lysmar = 128,
        Vyx = 256,
        Keskar = 512,
        Orvino = 1024,
        Null = 1025,
    };

    // One way to say one line.
    struct DialogInfo {
        int id = 0;                 // which line of the conversation
        std::string referenceName;  // of its text; none: nothing is said
        int referenceID = -1;
        int charId = 0;   // who speaks; 0: the players in turn
        int charIds = 0;  // a mask: for whom it is written
        bool forceIfCharacterPresent = false, onlyIfAllPresent = false, skipIfNotAllInMask = false;
        std::string description;
        int type = 0, playerId = 0;  // the writer's own

        void FixID();
    };
    struct Condition {
        bool isEnabled = true;
        std::vector<DialogInfo> dialogs;

        void AddDialog() { dialogs.emplace_back(); }
        void AddDialog(const DialogInfo& source) { dialogs.push_back(source); }
        DialogInfo& AddDialogReturn() { return dialogs.emplace_back(); }
        void RemoveDialog(size_t index);
        void Sort();
    };
    struct Scene {
        bool isEnabled = true;
        std::string description;
        int id = 0;
        // For one to four players. Those that a file leaves out are like the last that it has.
        std::vector<Condition> conditions{4};

        void CopyDown(size_t copyTo);
    };

    std::vector<Scene> Scenes;  // cutscenes choose one by its place here

    static DialogData Load(const std::string& path, std::vector<std::string>& mistakes);
    void AddScene() { Scenes.emplace_back(); }
    void RemoveScene(size_t index);
    void FixAllIds();
};
