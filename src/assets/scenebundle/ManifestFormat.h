// ManifestFormat: what the content server tells of a bundle, in a file of its name with ".manifest" after it.
// Whoever packs bundles writes more than the client needs.
#pragma once

class ManifestHashFormat final : public Record {
    DESCRIBED(ManifestHashFormat)
    int serializedVersion = 0;
    Text Hash;
};

class ManifestHashes final : public Record {
    DESCRIBED(ManifestHashes)
    Shared<ManifestHashFormat> AssetFileHash, TypeTreeHash;
};

class ManifestClassIns final : public Record {
    DESCRIBED(ManifestClassIns)
    int instanceID = 0, fileID = 0, type = 0;
    Text guid;
};

class ManifestClassTypeFormat final : public Record {
    DESCRIBED(ManifestClassTypeFormat)
    int Class = 0;
    Shared<ManifestClassIns> Script;
};

class SerializeReferenceClassIdentifiers final : public Record {
    DESCRIBED(SerializeReferenceClassIdentifiers)
    Text AssemblyName, ClassName;
};

class ManifestFormat final : public Record {
    DESCRIBED(ManifestFormat)

    int ManifestFileVersion = 0;
    long long CRC = 0; // of the bundle's file: see engine/data/Checksum.h
    Shared<ManifestHashes> Hashes;
    int HashAppended = 0;
    List<Shared<ManifestClassTypeFormat>> ClassTypes;
    List<Shared<::SerializeReferenceClassIdentifiers>> SerializeReferenceClassIdentifiers;
    List<std::string> Assets;
    // The bundles that it needs, by their paths where they were packed.
    List<std::string> Dependencies;

    // An error when it has a key that isn't here.
    static Result<Shared<ManifestFormat>> Parse(const std::string& text);

    // Their paths on the content server: "/build/and/prefab/Tree" is "prefab/tree". Others are left out,
    // with a line in the log.
    std::vector<std::string> Needs() const;
};
