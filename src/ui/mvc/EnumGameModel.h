// The ids of all models. Each value has the name of its class.
#pragma once

// Gives every model an id whose written name is also used to create it: EmvcModel::GetModel turns
// the id into this name and has RegistAndInit look for a class called that. Each spelling,
// MyQRCodeDataMadel included, must therefore match its class exactly, and renaming one side alone
// leaves GetModel with an empty reference. An underscore in a name would be read as a dot in the
// lookup.
ENUM(EnumGameModel,
     LoginDataModel, UserInfoModel, CommonPkDataModel, MainDataModel, CommonBuildSceneData,
     UIAniMakerModel, CommonRankListDataModel, DongTaiDataModel, CustomRoleModel, ChatDataModel,
     MyMessageDataModel, MyMessageOperateDataModel, MyMessFenSiDataModel, MyMessHuDongDataModel,
     MyMessLaiFangDataModel, MyMessMoShengRenDataModel, MyMessGongNengDataModel,
     MyMessHaoYouDataModel, MyMessMoShengRenChatDataModel, PhotoVideoDataModel,
     PhotoVideoShowDataModel, MyMessNewsFeedDataModel, FriendsHomePageDataModel,
     DriftBottleDataModel, TaskDataModel, NewbieSceneTaskDataModel, PageDescriptionDataModel,
     DrawGuessMatchDataModel, NewbieGuideDataModel, BeginnerTaskDataModel,
     UserHomeTaskDataModel, ChannelLoginDataModel, CommodityShowcaseDataModel,
     NPCGuideSendGiftDataModel, FootballDataModel, HospitalDataModel, ChangeNameDataModel,
     PlayMateDataModel, ChatShortcutsDataModel, PlayMateFriendDataModel, PlayMateSceneDataModel,
     UIBagCtrDataModel, PetModel, RoleCreateDataModel, UICreateClothDataModel, UIWISModel,
     UICharacterModel, UISugarModel, ZLDynamicDataModel, MakingFriendDataModel,
     QRCodeScanDataModel, FriendRequstDataModel, MyQRCodeDataMadel, ImageCardDataModel,
     CommonChatSystemDataModel, UIPartyHouseModel, UISoulSettleMentModel, ImageCard2DataModel,
     PreAniDataModel, FireworkModel, IntimacyModel, TaskFunModel)
