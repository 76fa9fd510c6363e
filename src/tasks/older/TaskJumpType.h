// TaskJumpType: where a task of the older page is done, as the server numbers it.
#pragma once

// clang-format off: or each would get a line of its own
ENUM(TaskJumpType, NONE = 0, ChongZhi_HuoDeJinBi = 1, LangRenSha = 3, TaiKongSha = 4, YuYingPaiDui = 5,
     ShuiShiWoDi = 6, ZhangAiSai = 7, YinYou = 8, HuoDeDaoju = 10, UserHome_BaiFangDaoJu = 11,
     UGC_ChuangZuoMoXing = 12, UGC_FaBuChangJing = 13, XunBaoRenWu = 14, Face_HuoDeFuShi = 15,
     DoangTai_FengXiangPaiZhao = 16, Face_ZhiZuoXinXingXiang = 17, UGC_ZhiZuoXinChangJin = 18,
     DoangTai_HuoDeDianZan = 20, DoangTai_HuoDePingLun = 21, DoangTai_DianZanZuoPing = 22,
     DoangTai_PinLunZuoPing = 23, DoangTai_FenXiangZhuanFa = 24, DoangTai_DuiWaiFenXiang = 25,
     DoangTai_GuanZhu = 27, My_FenSi = 28, Message_SiXing = 29, DoangTai_LiuLanDongTai = 30,
     LangRenShaHuoSheng = 31, TaiKongShaHuoSheng = 32, ShuiShiWoDiHuoSheng = 33, ZhangAiSaiHuoSheng = 34,
     PaiDuiYuYing = 35, PaiDuiLiaoTian = 36, SuPeiChengGong = 37, DoangTai_FaDongTai = 40,
     MyXingXiangKa_ChuangJianXingXiang = 41, Shop_GouMaiChangJin = 42, DoangTai_DianZanDongTai = 43,
     DoangTai_BeiZhuanFaZuoPing = 44, Main_PaiDuiBeiGuanZhu = 46, Main_YuYinPiPei = 47, MyFan_NvFenSi = 49,
     MyFan_NanFenSi = 50, Shop_GouMaiNvZhuang = 51, GouMaiZaiJu = 53, ChongZhi_ChongZhi = 54,
     KanShiPing = 55, Message_FaSiXing = 57, Message_DanYiYongHuSiXing = 58, DoangTai_DanYiZuoPing = 59,
     My_BeiChaKan = 60, XuanGouLiWu = 143, UserHome_HuiJia = 144, UserHome_ZhuangBanDiMianQiangMain = 145,
     UserHome_TiaoZhengChangJingJiaJu = 146, UserHome_GouMaiXinJiaJu = 147, UserHome_KaiQiXinQuYu = 148)
// clang-format on

// The way to a task, sent with Task_Scene_Jump.
class TaskJumpData final : public Record {
    DESCRIBED(TaskJumpData)
    TaskJumpData() = default;
    TaskJumpData(TaskJumpType type, const Text& id) : jumpType(type), task_jump_id(id) {}

    TaskJumpType jumpType = TaskJumpType::NONE;
    Text task_jump_id; // a room, or a tab
};
