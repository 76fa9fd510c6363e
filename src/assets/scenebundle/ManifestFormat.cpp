/*
 * Reads a bundle's manifest from YAML into records and turns its dependencies into paths on the
 * content server. Parse() checks the text step by step and returns the first failure; the records
 * are then filled by way of JSON, using the fields described here. Needs() works on the parsed
 * result.
 */
#include "assets/scenebundle/ManifestFormat.h"

#include "engine/data/Yaml.h"
#include "engine/device/Device.h"

DESCRIBE(ManifestHashFormat, Record, FIELDS(serializedVersion, Hash))
DESCRIBE(ManifestHashes, Record, FIELDS(AssetFileHash, TypeTreeHash))
DESCRIBE(ManifestClassIns, Record, FIELDS(instanceID, fileID, type, guid))
DESCRIBE(ManifestClassTypeFormat, Record, FIELDS(Class, Script))
DESCRIBE(SerializeReferenceClassIdentifiers, Record, FIELDS(AssemblyName, ClassName))
DESCRIBE(ManifestFormat, Record,
         FIELDS(ManifestFileVersion, CRC, Hashes, HashAppended, ClassTypes,
                SerializeReferenceClassIdentifiers, Assets, Dependencies))

Result<Shared<ManifestFormat>> ManifestFormat::Parse(const std::string& text) {
    auto yaml = engine::Yaml::Parse(text, "manifest");
    if (!yaml)
        return engine::Failure(yaml.error());
    if (!yaml->IsMap())
        return engine::Failure("it is no manifest");
    // Only the keys at the top are compared with the described fields here, not those of nested
    // records.
    for (const auto& member : yaml->Members())
        if (!StaticType().FindField(member.key))
            return engine::Failure("the manifest has an unknown key " + member.key);
    return engine::FromJson<ManifestFormat>(yaml->ToJson());
}

// The folder of all bundles is named after the platform, and at most two lie between.
static std::string GetRelativePath(const std::string& fullPath) {
    const char* platform = engine::Device::System() == "ios" ? "ios" : "and";
    auto parts = engine::Split(fullPath, "/");
    // Looks for the platform's folder from the end, so the nearest one counts. For
    // "/build/and/prefab/Tree" depth 1 sees "prefab" and depth 2 finds "and", which leaves the
    // last two parts. The second condition keeps the index from falling below zero on short paths.
    for (std::size_t depth = 1; depth <= 3 && depth < parts.size(); ++depth)
        if (parts[parts.size() - depth - 1] == platform) {
            std::string path;
            for (std::size_t i = parts.size() - depth; i < parts.size(); ++i)
                path += (path.empty() ? "" : "/") + parts[i];
            return engine::ToLower(path);
        }
    Log::Error("a manifest needs what isn't there: " + fullPath);
    return "";
}

std::vector<std::string> ManifestFormat::Needs() const {
    std::vector<std::string> paths;
    // The order is kept, and a bundle listed twice stays twice.
    for (const std::string& dependency : Dependencies)
        if (std::string path = GetRelativePath(dependency); !path.empty())
            paths.push_back(path);
    return paths;
}
