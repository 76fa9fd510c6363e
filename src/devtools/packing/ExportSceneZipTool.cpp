/*
 * Packs each scene's folder once the base class has filled it. Finish hashes the files, writes
 * their digests in a row beside the folder, and puts the digest of that row into the archive's
 * name.
 */
#include "devtools/packing/ExportSceneZipTool.h"

#include "assets/filesystem/FileHelper.h"
#include "assets/filesystem/ZipUtility.h"
#include "config/GameDefine.h"
#include "config/tables/rows/PackageRows.h"
#include "engine/files/Files.h"

DESCRIBE(ExportSceneZipTool, ExportSubpackageTool)

using brask::filesystem::FileHelper;
using brask::filesystem::ZipUtility;

std::string ExportSceneZipTool::Root() const { return GameDefine::SetDataPath() + "sceneZip"; }
std::string ExportSceneZipTool::NameOf(const Package& package) const { return package->package_id; }

void ExportSceneZipTool::Finish(const std::string& folder) {
    std::string digests;
    // Only contents and the order of Walk count: files with the digests A and B give the MD5 of
    // "AB".
    for (const std::string& file : engine::Files::Walk(folder))
        digests += engine::ToUpper(FileHelper::MD5_File(folder + "/" + file));
    // Beside the folder and not in it, so it is neither hashed nor packed.
    FileHelper::WriteFile(folder + ".md5", digests);
    std::string digest = engine::ToUpper(FileHelper::MD5_String(digests));
    bool isPacked = ZipUtility::Zip({folder}, Format("{0}.{1}.quib", folder, digest));
    Log::Info(Format("压缩状态:{0}", isPacked ? "True" : "False"));
}
