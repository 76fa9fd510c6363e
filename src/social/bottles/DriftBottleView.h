// DriftBottleView: what one can do with the bottles that came ashore: buttons that stay over them, the letter of somebody
// else, and the paper for one's own.
#pragma once

#include "proto/records/JsonUserInfoData.h"
#include "server/AskedPerson.h"
#include "social/bottles/DriftBottleController.h"
#include "ui/mvc/BaseView.h"

class FollowButton;
class JsonPhotoVideoDataList;
namespace engine {
class Button;
class InputField;
class Label;
class Picture;
} // namespace engine

class DriftBottleView final : public brask::uikit::BaseView {
    DESCRIBED(DriftBottleView)
    DriftBottleView()
        : BaseView({.mPrefabPath = "DriftBottle/UIDriftBottle", .mRootNodeLayer = UILayer::Popup}) {
    }
};

class UIDriftBottle_read final : public Behaviour {
    DESCRIBED(UIDriftBottle_read)

    void Show(const Shared<BottleData>& letter);
    const Shared<BottleData>& Letter() const { return mBottleData; }
    bool HasPhotoBeside() const;

private:
    void OnWriter(const Shared<JsonUserInfoData>& writer);

    Shared<BottleData> mBottleData;
    AskedPerson writer_{this, {this, &UIDriftBottle_read::OnWriter}};
    Ref<engine::Picture> Photo, PhotoBeside, Head;
    Ref<engine::Label> Words, Name;
    Ref<Node> Kind; // a woman or a man
    Ref<FollowButton> Follow;
};

// To whoever finds it, or back to who wrote a letter.
class UIDriftBottle_write final : public Behaviour {
    DESCRIBED(UIDriftBottle_write)

    void Show(const Shared<BottleData>& bottle);
    void Btn_Photot();
    void RemovePhoto();
    void Btn_FaSong();
    void Btn_HuiFu(); // leaves the room, for the chat with who wrote the letter
    void OnTyped(const std::string& text);

protected:
    void PerFrame() override;

private:
    void SetPhotoVideoCall(const int&, const List<Shared<JsonPhotoVideoDataList>>& chosen);
    void ShowPhoto();
    bool IsAnswer() const;
    DriftBottleDataModel::Letter& Draft() const;

    Shared<BottleData> bottle_;
    Ref<engine::Label> Title;
    Ref<engine::InputField> Text;
    Ref<engine::Picture> Picture;
    Ref<Node> Photo, Answer;
    Ref<engine::Button> Change, Throw, Send;
};

class UIDriftBottle final : public Behaviour {
    DESCRIBED(UIDriftBottle)

    void Read(const Shared<BottleData>& letter);
    void Write(const Shared<BottleData>& bottle);
    void WriteBack() { Write(Reading->Letter()); }
    void HideAll();

protected:
    void Created() override;
    void LateFrame() override;

private:
    Ref<Node> Marker, Letters, Bottle; // the first one is copied for each bottle
    std::vector<Ref<Node>> pics;
    Ref<UIDriftBottle_read> Reading;
    Ref<UIDriftBottle_write> Writing;
};
