// The ids of all proxies. Each value has the name of its class.
#pragma once

// Names the proxies by value, so that code can ask for one by id, as GetProxy of the controllers
// and views does. Some values have no class in the client: MissingClasses lists FootballProxy
// among those of the scripts and QRCodeScanProxy among those to come. The names are compared as
// text there, so odd spellings such as DrawGuessMatchPexoy count.
ENUM(EnumgGameProxy,
     LoginProxy, UIAniProxy, MainProxy, RefreshSceneProxy, DongTaiProxy, CustomRoleProxy,
     ChatProxy, MyMessageProxy, MyMessageOperatePexoy, MyMessFenSiProxy, MyMessHuDongProxy,
     MyMessLaiFangProxy, MyMessMoShengRenProxy, MyMessGongNengProxy, MyMessHaoYouProxy,
     MyMessMoShengRenChatProxy, PhotoVideoProxy, PhotoVideoShowProxy, MyMessNewsFeedProxy,
     FriendsHomePageProxy, DriftBottleProxy, TaskProxy, NewbieSceneTaskProxy,
     DrawGuessMatchPexoy, NewbieGuideProxy, BeginnerTaskProxy, UserHomeTaskProxy,
     ChannelLoginProxy, CommodityShowcaseProxy, NPCGuideSendGiftProxy, FootballProxy,
     HospitalProxy, ChangeNameProxy, ChatShortcutsProxy, PlayMateFriendProxy,
     PlayMateSceneProxy, PetProxy, UICreateClothProxy, UIWISProxy, UICharacterProxy,
     CommonPkProxy, CommonBuildSceneProxy, CommonRankListProxy, ZLDynamicProxy,
     MakingFriendProxy, QRCodeScanProxy, MyQRCodeProxy, FriendRequstProxy, ImageCardProxy,
     CommonChatSystemProxy, SystemProxy, DJFuncProxy, PayMoneyProxy, UIPartyHouseProxy,
     ImageCard2Proxy, PreAniProxy, UgcCreateProxy, UIAnimRecordProxy, UIInviteRewardProxy,
     ParkourProxy)
