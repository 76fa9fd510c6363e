#include "core/util/Utils.h"

#include "assets/bundles/GameResourceMgr.h"
#include "assets/pool/ObjectPoolManager.h"
#include "config/AppSettings.h"
#include "core/util/DFA.h"
#include "core/util/PlatformDefine.h"
#include "core/world/GameMonitor.h"
#include "core/world/GameWorld.h"
#include "engine/data/Cipher.h"
#include "engine/data/Encode.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"

#include <filesystem>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

extern char** environ;

namespace brask {

using engine::Device;
using engine::Files;
using engine::Network;

// Throws where callers expect an error.
template <class T>
static T Must(Result<T> result, const std::string& what = "") {
    if (!result)
        throw Error(what + result.error());
    if constexpr (!std::is_void_v<T>)
        return *std::move(result);
}

// -- Memory ------------------------------------------------------------------------------------------

void Utils::ClearMemory(const std::optional<std::string>& loadedSceneName) {
    ClearCache();
    if (auto world = GameWorld::Instance())
        world->OnSceneUnload();
    if (auto bundles = assetmanager::GameResourceMgr::Instance(); bundles && !loadedSceneName)
        bundles->ClearBundlesMemoryCompleteWhenSwitchScene();
    ExcuteEngineGC();
}

void Utils::ClearCache() {
    if (auto pool = objectpool::ObjectPoolManager::Instance())
        pool->Cleanup(false);
}

void Utils::ExcuteClear() {
    ClearCache();
    ExcuteEngineGC();
}

void Utils::ExcuteEngineGC(bool) { opt::GameMonitor::Instance()->ExcutLuaAndResClear(); }

const Type* Utils::GetType(const std::string& classname) { return Type::Find(classname); }

// -- Files -------------------------------------------------------------------------------------------

void Utils::createFile(const std::string& path, const std::string& name, const std::string& datas) {
    std::string file = path + "/" + name;
    Log::Info("createFile: " + file);
    Must(Files::Write(file, datas));
}

void Utils::deleteFile(const std::string& path, const std::string& name) {
    if (auto removed = Files::RemoveFile(path + "/" + name); !removed)
        Log::Error(removed.error());
}

std::string Utils::loadFile(const std::string& path, const std::string& name, bool printerr) {
    std::string file = path + "/" + name;
    auto bytes = Files::Read(file);
    if (bytes) {
        Log::Info("loadFile: " + file + ", datasize=" + ToText(bytes->size()));
        return *bytes;
    }
    if (printerr) {
        Log::Error("loadFile: " + file);
        Log::Error(bytes.error());
    }
    return {};
}

static void LogFailure(const Result<void>& result) {
    if (!result)
        Log::Info(result.error());
}

void Utils::CreatePathDirs(const std::string& path) { LogFailure(Files::MakeFolder(path)); }
void Utils::WriterFile(const std::string& path, const std::string& info) {
    LogFailure(Files::Write(path, info));
}
void Utils::WriteFileByUTF8(const std::string& path, const std::string& text) {
    Must(Files::Write(path, text));
}
void Utils::RemoveFile(const std::string& path) { LogFailure(Files::RemoveFile(path)); }

void Utils::DeleteFolder(const std::string& dir) {
    if (!Files::IsFolder(dir))
        return;
    Must(Files::RemoveFolder(dir));
    Must(Files::MakeFolder(dir));
}

void Utils::CopyDirectory(const std::string& sourcePath, const std::string& destinationPath) {
    std::filesystem::create_directories(destinationPath);
    std::filesystem::copy(sourcePath, destinationPath, std::filesystem::copy_options::recursive);
}

std::string Utils::GetLocalVer() {
    return Must(Files::Read(Files::DataFolder() + "/Resources_Local/versvn.txt"));
}

// -- Texts and bytes ---------------------------------------------------------------------------------

std::string Utils::stringToBytes(const std::string& str) {
    std::string bytes;
    for (char16_t c : engine::ToUtf16(str))
        bytes += c < 128 ? char(c) : '?';
    return bytes;
}

std::string Utils::ByteArrayToHexString(const std::string& b) { return engine::ToHex(b); }
std::string Utils::HexStringToByteArray(const std::string& hs) { return Must(engine::FromHex(hs)); }

bool Utils::IsMatchStr(const std::string& matchStr, const std::string& rule) {
    std::size_t position = 0;
    for (const std::string& piece : engine::Split(rule, "*")) {
        position = matchStr.find(piece, position);
        if (position == std::string::npos)
            return false;
        position += piece.size();
    }
    return true;
}

// -- The device --------------------------------------------------------------------------------------

std::string Utils::GetNetType() {
    switch (Device::GetNetwork()) {
    case Network::Mobile: return "3G/4G/5G";
    case Network::Wifi: return "WI-FI";
    default: return "断网状态";
    }
}

bool Utils::NetAvailable() { return Device::GetNetwork() != Network::None; }
bool Utils::IsWifi() { return Device::GetNetwork() == Network::Wifi; }

std::string Utils::GetPix() {
    Vector2 size = Device::ScreenSize();
    return Format("{0} * {1}", int(size.x), int(size.y));
}

std::string Utils::GetGameVersion() {
    const auto& version = *PlatformDefine::curAppVersion;
    return version ? version->ToString() : "1.0";
}

int Utils::GetCurrentProcessID() { return ::getpid(); }

static std::vector<std::string> SplitArguments(const std::string& args) {
    std::vector<std::string> words;
    bool isQuoted = false, isInWord = false;
    for (std::size_t i = 0; i < args.size(); ++i) {
        if (args[i] == ' ' && !isQuoted) {
            isInWord = false;
            continue;
        }
        if (!std::exchange(isInWord, true))
            words.emplace_back();
        if (args[i] == '"')
            isQuoted = !isQuoted;
        else
            words.back() += args.substr(i).starts_with("\\\"") ? args[++i] : args[i];
    }
    return words;
}

int Utils::ExecuteProcess(const std::string& processPath, const std::string& args) {
    if (processPath.empty()) {
        Log::Info("Error! ExecuteProcess input args is null. processPath: " + processPath +
                  " args" + args);
        return -1;
    }
    std::vector<std::string> words{processPath};
    for (std::string& word : SplitArguments(args))
        words.push_back(std::move(word));
    std::vector<char*> pointers;
    for (std::string& word : words)
        pointers.push_back(word.data());
    pointers.push_back(nullptr);

    pid_t process = 0;
    int status = 0;
    int failure =
        ::posix_spawnp(&process, words[0].c_str(), nullptr, nullptr, pointers.data(), environ);
    if (failure != 0 || ::waitpid(process, &status, 0) != process) {
        Log::Info(std::string("Error! ExecuteProcess error message is: ") +
                  std::strerror(failure ? failure : errno));
        return -1;
    }
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

// -- Nodes -------------------------------------------------------------------------------------------

static void Attach(const Ref<Node>& obj, const Ref<Node>& parent, bool active) {
    if (!obj)
        return;
    obj->SetParent(parent, Keep::LocalPlace);
    obj->SetLocalScale(Vector3::One);
    obj->SetLocalRotation(Quaternion::Identity);
    obj->SetLocalPosition(Vector3::Zero);
    obj->SetActive(active);
}

void Utils::InitTransform(const Ref<Node>& obj, const Ref<Node>& tr, bool active) {
    Attach(obj, tr, active);
}
void Utils::ClearTransform(const Ref<Node>& obj) { Attach(obj, {}, true); }

void Utils::CheckActive(const Ref<Node>& go) {
    if (!go || !IsCheckActive)
        return;
    std::vector<Ref<Node>> switchedOn; // from the node upwards
    for (Ref<Node> node = go; node && !go->IsActive(); node = node->Parent()) {
        if (!node->IsSwitchedOn()) {
            node->SetActive(true);
            switchedOn.push_back(node);
        }
        if (!IsCheckActiveInHierarchy)
            break;
    }
    for (const Ref<Node>& node : switchedOn)
        if (node)
            node->SetActive(false);
}

// -- Listed words ------------------------------------------------------------------------------------

void Utils::InitStringFilter(const std::vector<std::string>& words) { DFA::createTree(words); }

std::string Utils::StringFilter(const std::string& msg) {
    std::string result = msg;
    for (const std::string& word : DFA::searchWord(msg))
        result = engine::Replace(result, word, std::string(engine::LengthInUtf16(word), '*'));
    return result;
}

// -- Digests and ciphers -----------------------------------------------------------------------------

std::string Utils::md5(const std::string& source) { return engine::ToHex(engine::Md5(source)); }
std::string Utils::md5file(const std::string& file) {
    return md5(Must(Files::Read(file), "md5file() fail, error:"));
}

std::string Utils::CalcMD5(const std::string& bytes, bool totalBytes) {
    std::string_view part = bytes;
    return engine::ToBase64(engine::Md5(totalBytes ? part : part.substr(0, 1024)));
}
std::string Utils::CalcFileMD5(const std::string& filePath, bool fastCalc) {
    return CalcMD5(Must(Files::Read(filePath)), !fastCalc);
}

// An error without any key: the result would look encrypted, and be open to everybody.
static Result<std::string> KeyOr(const std::string& key, const char* setting) {
    std::string used = key.empty() ? AppSettings::Get(setting) : key;
    if (used.empty())
        return engine::Failure(
            Format("there is no key, and none in the settings as \"{0}\"", setting));
    return used;
}

std::string Utils::DES_Encrypt(const std::string& SourceText, const std::string& sKey) {
    return engine::ToUpper(
        engine::ToHex(Must(engine::DesEncrypt(SourceText, Must(KeyOr(sKey, "des_key"))))));
}
std::string Utils::DES_Decrypt(const std::string& DecryptText, const std::string& sKey) {
    return Must(
        engine::DesDecrypt(HexStringToByteArray(DecryptText), Must(KeyOr(sKey, "des_key"))));
}
std::string Utils::RSAEncrypt(const std::string& str, const std::string& publicKey) {
    return engine::ToUpper(
        engine::ToHex(Must(engine::RsaEncrypt(str, Must(KeyOr(publicKey, "rsa_public_key"))))));
}
std::string Utils::RSADecrypt(const std::string& str, const std::string& privateKey) {
    constexpr auto Failed = "RSADecrypt() fail, error:";
    std::string secret = Must(engine::FromHex(str), Failed);
    return Must(engine::RsaDecrypt(secret, Must(KeyOr(privateKey, "rsa_private_key"), Failed)),
                Failed);
}

std::string Utils::GetAesKey() { return engine::ToHex(engine::RandomBytes(16)); }

std::string XXTEA_CSharp::Encrypt(const std::string& str, const std::string& key) {
    return engine::XxteaEncrypt(str, Must(KeyOr(key, "xxtea_key")));
}
std::string XXTEA_CSharp::Decrypt(const std::string& str, const std::string& key) {
    auto used = KeyOr(key, "xxtea_key");
    return used ? engine::XxteaDecrypt(str, *used).value_or("") : "";
}

} // namespace brask
