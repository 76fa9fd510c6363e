// GameDefine: versions, switches, folders and names that the whole client shares.
// Not in use yet: GetDataPath, GetStreamingAssetPath.
#pragma once

class GameDefine {
public:
    static constexpr const char* AppName = "World";

    // What the client tells of itself when it starts.
    static constexpr const char* channel = "";
    static constexpr const char* imei = "";

    // Of the tables and texts that the client brings along.
    static constexpr const char* cfgversion = "1.0.74";
    static constexpr const char* languageversion = "1.0.74";

    // -- Set at the start: by the start file, see MainAccountData::SetGoogle, and the launch gateway -
    static inline std::string version = "1.0.0"; // of the app, as the servers hear it
    static inline int iosver = 1;                // the app's build number
    static inline int andver = 1;
    static inline bool closeStartDialog = false; // the host's start dialog is closed by us
    static inline std::string TargetAppVersion;  // the newest version of the app
    static inline bool IsNewDevice = false;      // the first run on this device

    // -- Switches ------------------------------------------------------------------------------------
    // What comes from the store's asset packs, not from the content server; the first is above all.
    static inline bool LoadFromGoogleSubpackage = true;
    static inline bool ClothLoadFromGoogle = false;
    static constexpr bool PlayerLoadFromGoogle = true;

    static constexpr bool ISUSERNEWMAIN = true; // features lead back to the hub's tab "newmain"
    static constexpr int onceInstanCount = 5;   // objects of a scene made in one step
    static constexpr int ModifyScale = 2;

    // -- Folders, with "/" at their end --------------------------------------------------------------
    static std::string SetDataPath();           // for what the client writes
    static std::string GetDataPath();           // the same as an address
    static std::string GetStreamingAssetPath(); // the bundles that it brings along
    static std::string AppContentPath();        // all that it brings along

    // -- The platform --------------------------------------------------------------------------------
    // A phone of any kind; elsewhere messages are logged in full.
    static constexpr bool ISIOS = true;
    static std::string AppPlatformSign(); // "android" or "ios", for the servers

    // -- Names ---------------------------------------------------------------------------------------
    static const Map<int, std::string>& sceneNameById(); // behind each door; 1 leads out

    struct SceneName {
        static constexpr const char* LoadScene = "LoadScene";
        static constexpr const char* Japanese_Street = "Japanese_Street";
        static constexpr const char* Indoor = "Indoor";
        static constexpr const char* Indoor_Clothing = "Indoor_Clothing";
        static constexpr const char* clothing_store = "clothing_store";
        static constexpr const char* InDoorScene = "InDoorScene";
        static constexpr const char* WorldScene = "WorldScene";
        static constexpr const char* ResLoad = "ResLoad";
        static constexpr const char* Club = "Club";
        static constexpr const char* RefreshMain = "RefreshMain";
        static constexpr const char* AnimationMaker = "AnimationMaker";
        static constexpr const char* GameLauncher = "GameLauncher";
        static constexpr const char* TShow = "TShow";
    };

    struct Layers {
        static constexpr const char* Player = "player";   // also the avatars' tag
        static constexpr const char* skmodel = "skmodel"; // models in pictures of results and cards
        static constexpr const char* jinggaijiantou = "jinggaijiantou";
        static constexpr const char* Vehicle = "Vehicle";
    };
};
