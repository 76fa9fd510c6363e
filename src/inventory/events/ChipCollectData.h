// ChipCollectData: things of one kind that lie about in rooms, and what the user gets for all of them.
#pragma once

class PieceListData final : public Record {
    DESCRIBED(PieceListData)

    Text piece_id, piece_name;
    Text piece_icon, piece_icon_nohave; // once the user has it, and before
    int count = 0;                      // that the user has
};

class ChipCollectData final : public Record {
    DESCRIBED(ChipCollectData)

    enum Status { ToBeFound, ForSale, Owned };

    Text one;         // the diamonds for which the missing ones are for sale
    int status = 0;   // a Status
    List<Text> icons; // what there is to get
    List<Shared<PieceListData>> piece_list;
};
