// RankingList: the same ranking for those who come out of a contest: its way back leads to the hub.
//
//   RankingList::EnterPKRank(1, sceneId); // 0 hides it
//
// Not in use yet: EnterPKRank, EnterClothingRank, EnterVideoRank.
#pragma once

class RankingList final : public Behaviour {
    DESCRIBED(RankingList)

    static void EnterPKRank(int status, const std::string& scene_id);
    static void EnterClothingRank(int status, const std::string& mould_id);
    static void EnterVideoRank(int status, const std::string& mould_id);
    static void Hide();

    void Back();

protected:
    void Created() override;

private:
    static void ShowOrHide(int status, int kind, const std::string& id);

    static inline PerWorld<Ref<RankingList>> instance_;
};
