// SongPicker: where people choose what to sing, with the songs that already wait beside it. Its songs come from the library
// of the room's voices, and go to the queue that the panel is open for.
#pragma once

#include "chat/voice/SongRecords.h"
#include "core/util/Latest.h"

class ZeGoSDKConfig;
namespace engine {
class InputField;
class ListRow;
class ListView;
} // namespace engine

class SongPicker final : public Behaviour {
    DESCRIBED(SongPicker)
    using Songs = List<Shared<SongDetailsStruct>>;

    void Open();
    void ShowQueue(); // it has changed

    // -- For the rows --------------------------------------------------------------------------------------------
    void Pick(const Shared<SongDetailsStruct>& song);
    bool IsPicked(const std::string& songId) const {
        return picks_.contains(songId);
    } // it is on its way
    // In milliseconds. Nobody is told when it can't be had.
    void GetLength(const std::string& songId, const Callback<int>& got);

protected:
    void Created() override;
    void Enabled() override;
    void Disabled() override;

private:
    enum class Kind { Hot, New, Ktv, Sung, Found }; // all but the last have a chip, in this order
    void Close();
    void Choose(Kind kind);
    void ShowHot() { Choose(Kind::Hot); }
    void Again() { Load(kind_); }
    void Search(const std::string& words);

    void Load(Kind kind);
    void Ask();
    void AskFor(ZeGoSDKConfig& library);
    void AskForKtv(ZeGoSDKConfig& library);
    void Show(const Songs& songs);
    void Fail();
    void OnSungHere(const bool& isTold);
    Songs SungHere();

    Ref<engine::ListRow> SongRow(const Ref<engine::ListView>& list, int index);
    Ref<engine::ListRow> QueueRow(const Ref<engine::ListView>& list, int index);

    Kind kind_ = Kind::Hot;
    Latest asked_{this};
    std::string words_;
    Songs songs_;
    Map<std::string, int> picks_; // by song, with a number for each
    int picked_ = 0;
    Map<std::string, int> lengths_;

    // From the template.
    Ref<engine::InputField> SearchInput;
    Ref<engine::ListView> SongList, SingList;
    Ref<Node> Kinds, Loading, Nothing, Failed, Nobody;
};
