/*
 * Maps the backend's error codes to exception classes, so that a caller can catch a single refusal
 * by type instead of comparing numbers. RpcExceptionProvider creates every class it is given once
 * to read its code, and creates a new instance when a call fails, to which it adds the id and the
 * parameters; RpcService then throws it. A class therefore needs a public constructor without
 * arguments, and a code that no other class in the same provider has, including the transport's
 * 400, 401, 404, 405 and 500. A duplicate makes the provider's constructor throw.
 */
using Korvanth.RpcSupport;

namespace Korvanth.Zenk.Api.Exceptions;

// The error codes of the backend, each with its own exception. Unknown codes are thrown as a plain RpcException.

// Access

public sealed class OperationRestrictedRpcException() : RpcException(1100);

// Version, privacy, rights and tickets

public sealed class WrongVersionRpcException() : RpcException(2000);

/// <summary>
/// Matchmaking uses 2001 for GameNotFoundRpcException. The number alone does not identify a
/// failure; which class is created depends on the provider of the connection.
/// </summary>
public sealed class PrivacyRestrictionRpcException() : RpcException(2001);

public sealed class NotEnoughPermissionRpcException() : RpcException(2002);

/// <summary>
/// Matchmaking has a class with this name too, but with code 2002, which here is
/// NotEnoughPermissionRpcException. A catch clause covers only the class from the namespace it
/// refers to.
/// </summary>
public sealed class TicketExpiredRpcException() : RpcException(2003);

/// <summary>
/// Codes 2004 to 2006 have no class here, so Instantiate returns a plain RpcException for them, and
/// only its Code tells them apart.
/// </summary>
public sealed class InvalidApiKeyRpcException() : RpcException(2007);

// Clans

public sealed class ClanNotFoundRpcException() : RpcException(2008);

public sealed class ClanMemberNotFoundRpcException() : RpcException(2009);

public sealed class RequestToJoinClanAlreadySentRpcException() : RpcException(2010);

public sealed class PlayerIsAlreadyInClanRpcException() : RpcException(2011);

/// <summary>
/// The number before this one, 2012, has no class either: a handler for it has to compare
/// RpcException.Code.
/// </summary>
public sealed class ClanHasAlreadyFilledRpcException() : RpcException(2013);

public sealed class GameDoesntSupportClanLevelsRpcException() : RpcException(2014);

public sealed class MembersCountLimitAchievedRpcException() : RpcException(2015);

public sealed class InvalidClanTagRpcException() : RpcException(2016);

public sealed class InvalidClanNameRpcException() : RpcException(2017);

/// <summary>
/// Name comes before tag here, but after it in 2016 and 2017, so adding two to the code of an
/// invalid tag gives 2018, an existing name.
/// </summary>
public sealed class ClanNameAlreadyExistsRpcException() : RpcException(2018);

public sealed class ClanTagAlreadyExistsRpcException() : RpcException(2019);

public sealed class InviteRequestHasAlreadySentRpcException() : RpcException(2020);

public sealed class ClansIsNotEnabledRpcException() : RpcException(2021);

public sealed class ClanRestrictedWordRpcException() : RpcException(2022);

public sealed class ChangeClanLeaderIsNotAllowedRpcException() : RpcException(2023);

public sealed class NotClanMemberRpcException() : RpcException(2024);

// Accounts and their linking

public sealed class UIDAlreadyExistsRpcException() : RpcException(2100);

public sealed class AccountNotFoundRpcException() : RpcException(2101);

public sealed class LinkTicketNotFoundRpcException() : RpcException(2102);

public sealed class CantUnlinkCurrentAccountRpcException() : RpcException(2103);

public sealed class AuthenticationFailedRpcException() : RpcException(2104);

public sealed class TooManyAccountsLinkedRpcException() : RpcException(2105);

// Sign-in providers

public sealed class GoogleInvalidCodeRpcException() : RpcException(2201);

public sealed class GoogleCodeAlreadyRedeemedRpcException() : RpcException(2202);

public sealed class GoogleBadRequestRpcException() : RpcException(2203);

public sealed class GoogleInternalFailureRpcException() : RpcException(2204);

/// <summary>
/// Only code 2205 ends up here. A number without a class, such as 2206, becomes a plain
/// RpcException instead.
/// </summary>
public sealed class GoogleUnknownRpcException() : RpcException(2205);

public sealed class GameCenterApiRpcException() : RpcException(2211);

public sealed class WrongJwkRpcException() : RpcException(2221);

// Statistics

public sealed class StatDefinitionNotFoundRpcException() : RpcException(2301)
{
    /// <summary>
    /// Reads "statId" from the parameters of the response. Null when they lack it, or when the
    /// exception was created without parameters, as in the provider's constructor.
    /// </summary>
    public string? GetStatId() => GetStringParameter(FailureParameters.StatId);
}

public sealed class StatDefinitionWrongOwnerRpcException() : RpcException(2302)
{
    public string? GetStatId() => GetStringParameter(FailureParameters.StatId);

    public string? GetOwnerExpected() => GetStringParameter(FailureParameters.OwnerExpected);

    public string? GetOwnerActual() => GetStringParameter(FailureParameters.OwnerActual);
}

// Players and messages

public sealed class PlayerNotFoundRpcException() : RpcException(3101);

public sealed class BlockedPlayerRpcException() : RpcException(3102);

public sealed class InvalidPlayerSessionRpcException() : RpcException(3103);

public sealed class TooManyMessagesSentRecentlyRpcException() : RpcException(3104);

// Items and their properties

public sealed class InventoryItemDefinitionNotFoundRpcException() : RpcException(3201);

public sealed class InventoryItemNotFoundRpcException() : RpcException(3202);

public sealed class UnremovablePropertyRpcException() : RpcException(3203);

// Currencies, the marketplace and modifications of items

public sealed class CurrencyNotFoundRpcException() : RpcException(3301);

public sealed class WrongCurrencyRpcException() : RpcException(3302);

public sealed class NotEnoughFundsRpcException() : RpcException(3303);

public sealed class NotEnoughItemsRpcException() : RpcException(3304);

public sealed class WrongRequestRpcException() : RpcException(3305);

public sealed class RequestNotFoundRpcException() : RpcException(3306);

public sealed class WrongRequestPriceRpcException() : RpcException(3307);

/// <summary>
/// WrongRequestRpcException (3305) and the transport's InvalidRpcRequest (400) are different
/// classes despite the similar names; catching one lets the others pass.
/// </summary>
public sealed class InvalidRequestRpcException() : RpcException(3311);

public sealed class DuplicatePurchaseRpcException() : RpcException(3312);

public sealed class CannotBeTradedRpcException() : RpcException(3313);

public sealed class WrongRequestQuantityRpcException() : RpcException(3314);

public sealed class DuplicateProcessingSaleRpcException() : RpcException(3315);

public sealed class PlayerInventoryIsBlockedRpcException() : RpcException(3321);

public sealed class ItemModificationNotFoundRpcException() : RpcException(3322);

public sealed class UnremovableModificationRpcException() : RpcException(3323);

public sealed class ItemSaleWithModificationRpcException() : RpcException(3324);

// Recipes

public sealed class ExchangeRecipeNotFoundRpcException() : RpcException(3401);

public sealed class WrongRecipeComponentsRpcException() : RpcException(3402);

public sealed class NotEnoughRecipeComponentsRpcException() : RpcException(3403);

public sealed class TooManyRecipeComponentsRpcException() : RpcException(3404);

public sealed class RecipeExecutionIntervalRpcException() : RpcException(3405);

public sealed class RecipeExecutionTimingRpcException() : RpcException(3406);

public sealed class RecipeExecutionDeniedRpcException() : RpcException(3407);

public sealed class RecipeComponentWithModificationRpcException() : RpcException(3408);

// Game events and challenges

public sealed class GameEventDefinitionNotFoundRpcException() : RpcException(3501);

public sealed class ChallengeDefinitionNotFoundRpcException() : RpcException(3601);

public sealed class GameEventChallengeNotFoundRpcException() : RpcException(3701);

public sealed class ChallengeAlreadyCompletedRpcException() : RpcException(3702);

// Coupons

public sealed class ActiveCouponNotFoundRpcException() : RpcException(3801);

public sealed class CouponHasAlreadyActivatedRpcException() : RpcException(3802);

// Special offers

public sealed class NotApplicableSpecialOfferRpcException() : RpcException(3901);

public sealed class SpecialOfferUsageAlreadyExceededRpcException() : RpcException(3902);

// Arguments, games and settings

public sealed class InvalidArgumentRpcException() : RpcException(4001);

/// <summary>
/// The code is 2001 in matchmaking and 4002 here. Code that works with both servers has to catch
/// the class from each namespace, or compare the code together with the server.
/// </summary>
public sealed class GameNotFoundRpcException() : RpcException(4002);

public sealed class GameSettingNotFoundRpcException() : RpcException(4003);

// Lobbies and groups

public sealed class LobbyNotFoundRpcException() : RpcException(5001);

public sealed class NotLobbyOwnerRpcException() : RpcException(5002);

public sealed class NotLobbyMemberRpcException() : RpcException(5003);

public sealed class NotInLobbyRpcException() : RpcException(5004);

public sealed class LobbyJoinRestrictedRpcException() : RpcException(5005);

public sealed class LobbyIsFullRpcException() : RpcException(5006);

public sealed class AlreadyInLobbyRpcException() : RpcException(5007);

public sealed class IncorrectLobbyParamRpcException() : RpcException(5008);

public sealed class TooManyLobbiesMemberRpcException() : RpcException(5009);

public sealed class NotInviteOwnerRpcException() : RpcException(5010);

/// <summary>
/// Continues the numbers of the lobbies. The next one without a class in this group is 5012, while
/// 5101 already belongs to matches.
/// </summary>
public sealed class GroupNotFoundRpcException() : RpcException(5011);

// Matches

public sealed class MatchNotFoundRpcException() : RpcException(5101);

// Game servers

public sealed class GameServerNotFoundRpcException() : RpcException(6001);

// Rewards for videos

public sealed class AdRewardInvalidRecipeRpcException() : RpcException(6101);

public sealed class AdRewardDefinitionNotFoundRpcException() : RpcException(6102);

// Rating the game

public sealed class GameVersionAlreadyRatedRpcException() : RpcException(6201);

// Stored data

public sealed class ConstraintViolationRpcException() : RpcException(7001);

/// <summary>
/// In optimistic locking, a write is refused because the data changed after it was read, so a
/// repeated call needs freshly read data.
/// </summary>
public sealed class OptimisticLockingFailureRpcException() : RpcException(7002);

// Files

public sealed class StorageFileNotFoundRpcException() : RpcException(9901);

// Bans

public sealed class DeviceIsBannedRpcException() : RpcException(9998);

/// <summary>
/// Code 9999 and the four details are the same as in matchmaking, but the classes are unrelated: a
/// ban reported by the other server is not caught by this type. DeviceIsBannedRpcException has no
/// such methods, though GetStringParameter still works on it.
/// </summary>
public sealed class PlayerIsBannedRpcException() : RpcException(9999)
{
    /// <summary>
    /// The text as the server sent it, not parsed as a time. Null only says that the parameter is
    /// missing.
    /// </summary>
    public string? GetUntil() => GetStringParameter(FailureParameters.Until);

    public string? GetReason() => GetStringParameter(FailureParameters.Reason);

    public string? GetBanCode() => GetStringParameter(FailureParameters.BanCode);

    public string? GetUid() => GetStringParameter(FailureParameters.Uid);
}
