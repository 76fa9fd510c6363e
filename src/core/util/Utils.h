// Utils: small helpers that keep no state: memory, files, texts and bytes, the device, nodes, word
// filter, digests and ciphers.
// Not in use yet: deleteFile, CreatePathDirs, WriterFile, WriteFileByUTF8, CopyDirectory, GetLocalVer, stringToBytes,
// ByteArrayToHexString, IsMatchStr, LogWarning, LogError, LogDefault, GetIOSDevice, GetNetType, NetAvailable, IsWifi,
// GetPix, GetGameVersion, GetCurrentProcessID, InitTransform, ClearTransform, CheckActive, InitStringFilter,
// StringFilter, CalcFileMD5, DES_Decrypt, RSAEncrypt, GetAesKey, Encrypt, Decrypt, Remap.
#pragma once

namespace brask {

class Utils {
public:
    // -- Memory --------------------------------------------------------------------------------------
    static void ClearMemory(const std::optional<std::string>& loadedSceneName = {});
    static void ClearCache(); // of the object pool
    static void ExcuteClear();
    static void ExcuteEngineGC(bool alsoLua = false);
    static const Type* GetType(const std::string& classname); // none for an unknown name

    // -- Files; paths are joined with "/" --------------------------------------------------------------
    static void createFile(const std::string& path, const std::string& name,
                           const std::string& datas);
    static void deleteFile(const std::string& path, const std::string& name);
    static std::string loadFile(const std::string& path, const std::string& name, bool printerr);
    static void CreatePathDirs(const std::string& path);
    static void WriterFile(const std::string& path, const std::string& info);      // logs a failure
    static void WriteFileByUTF8(const std::string& path, const std::string& text); // throws
    static void RemoveFile(const std::string& path);
    static void DeleteFolder(const std::string& dir); // all in it; the folder itself stays
    static void CopyDirectory(const std::string& sourcePath, const std::string& destinationPath);
    static std::string GetLocalVer();

    // -- Texts and bytes -------------------------------------------------------------------------------
    static std::string stringToBytes(const std::string& str); // what isn't ASCII becomes "?"
    static std::string ByteArrayToHexString(const std::string& b);
    static std::string HexStringToByteArray(const std::string& hs);
    // Whether the pieces between the stars of `rule` stand in the text one after the other.
    static bool IsMatchStr(const std::string& matchStr, const std::string& rule);

    static void LogWarning(const std::string& str) { Log::Warning(str); }
    static void LogError(const std::string& str) { Log::Error(str); }
    static void LogDefault(const std::string& str) { Log::Info(str); }

    // -- The device ------------------------------------------------------------------------------------
    static std::string GetIOSDevice() { return "Unknown"; }
    static std::string GetNetType();
    static bool NetAvailable();
    static bool IsWifi();
    static std::string GetPix(); // "1080 * 2400"
    static std::string GetGameVersion();
    static int GetCurrentProcessID();
    // Runs a program to its end and gives its exit code; -1 when it can't be started. `args` are
    // parted by blanks outside of double quotes and reach the program past any shell.
    static int ExecuteProcess(const std::string& processPath, const std::string& args = "");

    // -- Nodes -----------------------------------------------------------------------------------------
    static void InitTransform(const Ref<Node>& obj, const Ref<Node>& tr, bool active);
    static void ClearTransform(const Ref<Node>& obj);
    // Switches a node on for a moment, so that what is on it is created.
    static void CheckActive(const Ref<Node>& go);
    static inline bool IsCheckActive = true;
    static inline bool IsCheckActiveInHierarchy = true;

    // -- Listed words ----------------------------------------------------------------------------------
    static void InitStringFilter(const std::vector<std::string>& words);
    static std::string StringFilter(const std::string& msg); // with stars for what is listed

    // -- Digests and ciphers; without a key they take the one of the settings ----------------------------
    static std::string md5(const std::string& source);
    static std::string md5file(const std::string& file);
    static std::string CalcMD5(const std::string& bytes,
                               bool totalBytes); // false: only of the first 1,024
    static std::string CalcFileMD5(const std::string& filePath, bool fastCalc);
    static std::string DES_Encrypt(const std::string& SourceText, const std::string& sKey = "");
    static std::string DES_Decrypt(const std::string& DecryptText, const std::string& sKey = "");
    static std::string RSAEncrypt(const std::string& str, const std::string& publicKey = "");
    static std::string RSADecrypt(const std::string& str, const std::string& privateKey = "");
    static std::string GetAesKey(); // a new random one
};

// One command of the debug console.
struct ItemCommandEntity {
    using OnCommandHandlerDelegate = Callback<std::vector<std::string>>;
    std::string commandName;
    OnCommandHandlerDelegate handler;

    void Excute(const std::vector<std::string>& args) const { handler(args); }
    void Clear() { *this = {}; }
};

class XXTEA_CSharp {
public:
    static std::string Encrypt(const std::string& str, const std::string& key = "");
    static std::string Decrypt(const std::string& str,
                               const std::string& key = ""); // "" on failure
};

} // namespace brask

class ComponentExtensions {
public:
    static constexpr float Remap(float value, float from1, float to1, float from2, float to2) {
        return (value - from1) / (to1 - from1) * (to2 - from2) + from2;
    }
};
