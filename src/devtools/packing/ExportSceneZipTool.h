// ExportSceneZipTool: packs each scene that it downloads into an archive, "ID.DIGEST.quib", whose name tells
// whether anything in it has changed.
#pragma once

#include "devtools/packing/ExportSubpackageTool.h"

class ExportSceneZipTool final : public ExportSubpackageTool {
    DESCRIBED(ExportSceneZipTool)

protected:
    std::string Root() const override;
    std::string NameOf(const Package& package) const override;
    void Finish(const std::string& folder) override;
};
