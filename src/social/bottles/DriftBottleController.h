// DriftBottleController: bottles with letters of others, which drift ashore in some rooms, and empty ones for a letter
// of one's own. Six come to whoever walks up to the water there, and sink when they leave.
#pragma once

#include "core/util/Latest.h"
#include "proto/records/MasterData.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"

class DriftBottleView;

class BottleData final : public Record {
    DESCRIBED(BottleData)

    Text bottle_id; // "" when there is no letter in it
    Text icon;      // a photo, if any
    Text content;
    Shared<MasterData> master; // who wrote it

    bool HasLetter() const { return !bottle_id.empty() && master; }
};

class DriftBottleDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(DriftBottleDataModel)

    struct Letter {
        std::string words, photo; // the address of that
    };
    Map<std::string, Letter> drafts; // unsent, by the bottle that they answer; "" for a new one
};

class DriftBottleProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(DriftBottleProxy)

    static void BottleBottlePick(const Callback<Json>& success, const Callback<Json>& fail);
    static void BottleBottleThrow(const std::string& content, const std::string& icon,
                                  const Callback<Json>& success, const Callback<Json>& fail);
};

class DriftBottleController final : public brask::uikit::BaseController {
    DESCRIBED(DriftBottleController)

    static Ref<DriftBottleController> GetInstance() { return instance; }

    void Init() override;

    // -- For the place where they come ashore -------------------------------------------------------------------
    // In front of who stands there. Random ones have two looks.
    void Arrive(const Node& who, bool isRandom);
    void Leave();
    void ClearAllVBottles(); // those in the room; others come later

    // -- For the page -------------------------------------------------------------------------------------------
    struct Bottle {
        Ref<Node> thing;           // once it is there
        Shared<BottleData> letter; // once the server has said what is in it
    };
    static constexpr int Count = 6;
    const std::vector<Bottle>& Bottles() const { return bottles_; }
    DriftBottleDataModel::Letter& DraftFor(const Shared<BottleData>& bottle);
    // Throws the draft into the sea, or sends it to who wrote this letter. `done` hears whether it worked.
    void Send(const Shared<BottleData>& bottle, const Callback<bool>& done);
    bool IsSending() const { return isSending_; } // one at a time

    Ref<DriftBottleDataModel> mDataModel;

private:
    void OnSent(const Shared<BottleData>& bottle, bool canThrow);
    void Rise(int slot, Vector3 place, const std::string& look);
    void OnOpenView(const Any&);
    void OnCloseView();

    static inline Ref<DriftBottleController> instance;
    Ref<DriftBottleView> mView;
    std::vector<Bottle> bottles_ = std::vector<Bottle>(Count);
    bool isSending_ = false;
    Latest visit_{this};
};
