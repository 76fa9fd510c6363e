// DropData: what a drop-down shows and offers, as the light settings of a scene keep it.
#pragma once

namespace AnimatorEditor {

class DropItemData final : public Record {
    DESCRIBED(DropItemData)
    Text opention;
    bool status = false;
};

class DropData final : public Record {
    DESCRIBED(DropData)
    Text currentText;
    List<Shared<DropItemData>> itemDatas;
};

} // namespace AnimatorEditor
