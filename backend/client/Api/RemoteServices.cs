using Korvanth.RpcSupport;

namespace Korvanth.Zenk.Api;

// The remote services of the backend. Their methods are generated from the interfaces. All calls block, so use ZenkApi.Async.

// Signing in

public sealed partial class AccountLinkRemoteService(ClientService client) : RpcService(client), IAccountLinkRemoteService;

public sealed partial class AppleIdAuthRemoteService(ClientService client) : RpcService(client), IAppleIdAuthRemoteService;

public sealed partial class FacebookAuthRemoteService(ClientService client) : RpcService(client), IFacebookAuthRemoteService;

public sealed partial class GameCenterAuthRemoteService(ClientService client) : RpcService(client), IGameCenterAuthRemoteService;

public sealed partial class GoogleAuthRemoteService(ClientService client) : RpcService(client), IGoogleAuthRemoteService;

public sealed partial class HandshakeRemoteService(ClientService client) : RpcService(client), IHandshakeRemoteService;

public sealed partial class HuaweiAuthRemoteService(ClientService client) : RpcService(client), IHuaweiAuthRemoteService;

public sealed partial class TestAuthRemoteService(ClientService client) : RpcService(client), ITestAuthRemoteService;

public sealed partial class ZenkRemoteService(ClientService client) : RpcService(client), IZenkRemoteService;

// Playing

public sealed partial class AdsRemoteService(ClientService client) : RpcService(client), IAdsRemoteService;

public sealed partial class AnalyticsRemoteService(ClientService client) : RpcService(client), IAnalyticsRemoteService;

public sealed partial class AvatarRemoteService(ClientService client) : RpcService(client), IAvatarRemoteService;

public sealed partial class ChatRemoteService(ClientService client) : RpcService(client), IChatRemoteService;

public sealed partial class ClanMemberStatsRemoteService(ClientService client) : RpcService(client), IClanMemberStatsRemoteService;

public sealed partial class ClanMessagesRemoteService(ClientService client) : RpcService(client), IClanMessagesRemoteService;

public sealed partial class ClanRemoteService(ClientService client) : RpcService(client), IClanRemoteService;

public sealed partial class ClanStatsRemoteService(ClientService client) : RpcService(client), IClanStatsRemoteService;

public sealed partial class FriendsRemoteService(ClientService client) : RpcService(client), IFriendsRemoteService;

public sealed partial class GameEventRemoteService(ClientService client) : RpcService(client), IGameEventRemoteService;

public sealed partial class GameSeasonRemoteService(ClientService client) : RpcService(client), IGameSeasonRemoteService;

public sealed partial class GameSettingsRemoteService(ClientService client) : RpcService(client), IGameSettingsRemoteService;

public sealed partial class GlobalChatRemoteService(ClientService client) : RpcService(client), IGlobalChatRemoteService;

public sealed partial class GroupRemoteService(ClientService client) : RpcService(client), IGroupRemoteService;

public sealed partial class InAppPurchaseRemoteService(ClientService client) : RpcService(client), IInAppPurchaseRemoteService;

public sealed partial class InventoryRemoteService(ClientService client) : RpcService(client), IInventoryRemoteService;

public sealed partial class LeaderboardRemoteService(ClientService client) : RpcService(client), ILeaderboardRemoteService;

public sealed partial class MarketplaceRemoteService(ClientService client) : RpcService(client), IMarketplaceRemoteService;

public sealed partial class MatchesRemoteService(ClientService client) : RpcService(client), IMatchesRemoteService;

public sealed partial class MatchmakingRemoteService(ClientService client) : RpcService(client), IMatchmakingRemoteService;

public sealed partial class NewsFeedRemoteService(ClientService client) : RpcService(client), INewsFeedRemoteService;

public sealed partial class PlayerRemoteService(ClientService client) : RpcService(client), IPlayerRemoteService;

public sealed partial class PlayerStatsRemoteService(ClientService client) : RpcService(client), IPlayerStatsRemoteService;

public sealed partial class RateGameRemoteService(ClientService client) : RpcService(client), IRateGameRemoteService;

public sealed partial class SeasonalStatsRemoteService(ClientService client) : RpcService(client), ISeasonalStatsRemoteService;

public sealed partial class SpecialOffersRemoteService(ClientService client) : RpcService(client), ISpecialOffersRemoteService;

public sealed partial class StorageRemoteService(ClientService client) : RpcService(client), IStorageRemoteService;

// For game servers

public sealed partial class GSClanStatsRemoteService(ClientService client) : RpcService(client), IGSClanStatsRemoteService;

public sealed partial class GSMatchesRemoteService(ClientService client) : RpcService(client), IGSMatchesRemoteService;

public sealed partial class GameServerPlayerRemoteService(ClientService client) : RpcService(client), IGameServerPlayerRemoteService;

public sealed partial class GameServerRemoteService(ClientService client) : RpcService(client), IGameServerRemoteService;

public sealed partial class GameServerStatsRemoteService(ClientService client) : RpcService(client), IGameServerStatsRemoteService;
