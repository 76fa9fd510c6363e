// GameTool: small helpers for files, stored preferences, the device, nodes, times, texts and chance.
//
//   Ref<Node> hand = GameTool::FindTheChild(avatar, "Bip001 R Hand");
//   GameTool::SetInt("volume", 7);
//
// Not in use yet: WriteFileASync, ReadFile, ReadTexture, DebugProtoData, NetAvailable, IsWifi, isApplePlatform,
// GetKeyboardHeight, ColorDebug, Peer, FindUpParent, AddChildToParent, AddTheChildComponent, GetTime, Sec2vtm2,
// InterceptionLength, Numdispose, NumToD, SubString, IsNumeric, IsNumberInt, IsBase64, byteStringTobyte, GetEmoji,
// DotAtDir, GetAngleDir3, GetAngleDir2, WorldPointToScenePoint, RectTransformToScreenSpace, IsPointerOverUIObject.
#pragma once

#include "core/util/DateTime.h"
#include "core/util/NodeOf.h"

class GameTool {
public:
    // -- Files, by full paths ----------------------------------------------------------------------
    // Beside the running frames, one after the other. A text ends with a line end in its file.
    static void WriteStrASync(const std::string& writePath, const std::string& value);
    static void ReadStrASync(const std::string& readPath,
                             const Callback<Result<std::string>>& callback);
    static void WriteFileASync(const std::string& writePath, std::string data,
                               const Callback<>& action = {}); // only when it was written
    // The frame waits for these.
    static Result<void> WriteFile(const std::string& path, const std::string& name,
                                  const std::string& info);
    static Result<std::string> ReadFile(const std::string& path, const std::string& name);
    static Result<std::string> GetFileText(const std::string& path);
    static Result<std::string> ReadTexture(const std::string& path); // its bytes
    // A message's bytes as numbers, for developers: "/Data/SendData/M3C12" in the data folder.
    static Result<void> DebugProtoData(std::string_view buffer, int MdmNum, int CmdNum,
                                       bool isSend);

    // -- Stored preferences: 0 or "" when they were never set ----------------------------------------
    static bool HasKey(const std::string& keyName);
    static int GetInt(const std::string& keyName);
    static void SetInt(const std::string& keyName, int valueInt);
    static float GetFloat(const std::string& keyName);
    static void SetFloat(const std::string& keyName, float valueFloat);
    static std::string GetString(const std::string& keyName);
    static void SetString(const std::string& keyName, const std::string& valueString);
    static void DeleteTheKey(const std::string& keyName);
    static void DeleteAllKey();

    // -- The device --------------------------------------------------------------------------------
    static bool NetAvailable();
    static bool IsWifi();
    static bool isApplePlatform();
    static std::string GetAndroidPhoneUnid(); // "0" until the publisher's platform has started
    // On a screen of this height. The keyboard has no input box of its own to be included.
    static int GetKeyboardHeight(bool includeInput, int screenHeight);
    static int GetViewHeight(); // in pixels
    static void ScreenOrientation(bool isHorizontal);
    static void ClearMemory();
    static void ColorDebug(const std::string& value); // stands out in the log

    // -- Nodes -------------------------------------------------------------------------------------
    // The node itself, a child, or whatever lies deeper under one child after the other. Also takes a
    // path of names, and finds what is switched off.
    static Ref<Node> FindTheChild(const NodeOf& goParent, const std::string& childName);
    static Ref<Node> FindTheChildIgnoreActiveFalse(const NodeOf& goParent, // never the node itself
                                                   const std::string& childName);
    template <class T>
    static Ref<T> GetTheChildComponent(const NodeOf& goParent, const std::string& childName) {
        auto child = FindTheChild(goParent, childName);
        return child ? child->Get<T>() : Ref<T>();
    }
    static Ref<Node> Child(const NodeOf& go, const std::string& subnode) {
        return go->Find(subnode);
    }
    static Ref<Node> Peer(const NodeOf& go, const std::string& subnode); // beside it
    static Ref<Node> FindUpParent(const NodeOf& zi) { return &zi->Root(); }

    // In the parent's middle and on its layer, unturned and in its own size.
    static void AddChildToParent(const NodeOf& parentTrs, const NodeOf& childTrs);
    static void SetLayer(int parentLayer, const NodeOf& childTrs); // all below it too
    static void ClearChild(const NodeOf& go); // the children are counted until the next picture
    // A new T in place of those that are there.
    template <class T>
    static Ref<T> Add(const NodeOf& go) {
        if (!go)
            return {};
        for (const Ref<T>& old : go->GetAll<T>())
            Destroy(old);
        return go->Add<T>();
    }
    template <class T>
    static Ref<T> AddTheChildComponent(const NodeOf& goParent, const std::string& childName) {
        return Add<T>(FindTheChild(goParent, childName));
    }

    // -- Times -------------------------------------------------------------------------------------
    static long long GetTimeStamp();   // milliseconds since 1970
    static int GetTime(long long ret); // from now until then, in milliseconds
    static std::string TimeChange(long long time, const std::string& timeFormat); // see FormatDate
    static DateTime TransTime(std::uint64_t timestamp); // see ConstantUtils, as for the next
    static std::string TimeShort(DateTime date);
    // How long ago, translated: "5min ago"; later the time and then the date, by the device's clock.
    static std::string TimeOffsetShow(long long tartime, long long nowtime);
    static std::string TimeOffsetShow(long long tartime); // its date: "2024-3-5"
    // Mode 1 gives the hours, 2 the minutes, 3 the seconds, 5 "01:02", 6 "02:03", 0 "01:02:03".
    static std::string Sec2vtm(int seconds, int mode);
    static std::string Sec2vtm2(int seconds, int mode); // "01时02分03秒"

    // -- Texts -------------------------------------------------------------------------------------
    // Cut to a width in Chinese characters, of which most others take half, with "..." at its end.
    static std::string InterceptionLength(const std::string& str, int length);
    static std::string Numdispose(const std::string& num); // digits: "12,345", "1,235K"
    static std::string NumToD(float num);                  // "999", "1.2K"
    static std::string Uid(const std::string& uid);        // what follows its last "_"
    static std::string SubString(const std::string& str);  // without its last 7 characters
    static bool IsNumeric(const std::string& str);
    static bool IsNumberInt(const std::string& strNumber); // no character but digits
    // Also a data address, "data:image/png;base64,iVBOR...".
    static bool IsBase64(const std::string& base64Str, std::string* bytes = nullptr);
    static std::vector<std::uint8_t> byteStringTobyte(const std::string& bstr); // "[1,2,255]"
    static std::string md5file(const std::string& file);          // digest, "|" and its size in KB
    static std::string GetEmoji(const std::string& paramContent); // "[e]1f600[/e]" as the emoji
    static std::string IsRegexEmoji(const std::string& InputContent); // without emoji
    // Comments pass through these on their way to and from the server.
    static std::string Encode(const std::string& message) { return message; }
    static std::string Decode(const std::string& message) { return message; }

    // -- Chance ------------------------------------------------------------------------------------
    static int GetRandomInt(int num1, int num2); // both ends included, in either order
    static int Random(int min, int max);         // below max
    static float Random(float min, float max);
    static std::vector<int> GetRandomSequence(int total, int count); // different ones below total

    // -- The scene and the screen --------------------------------------------------------------------
    static Vector3 DotAtDir(Vector3 p1, Vector3 p2, Vector3 target); // nearest on the line
    static float GetAngleDir3(Vector3 from, Vector3 to);             // 0 to 360
    static float GetAngleDir2(Vector2 from, Vector2 to);             // clockwise, -180 to 180
    static Vector3 WorldPointToScenePoint(const NodeOf& position1);  // in pixels, and its depth
    static Vector2 RectTransformToScreenSpace(const NodeOf& rectTransform); // its middle
    static bool IsPointerOverUIObject();
    // What a finger that was just lifted pointed at, alone on the screen.
    static Ref<Node> Raycast(bool isCheckHitUI, float disrance, int laymask);
};
