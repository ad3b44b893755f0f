/*
 * Builds the exceptions that refuse a call. Code that rejects something throws one,
 * Switchboard.Answer catches it, and Switchboard.Describe copies its code and parameters into the
 * answer under a new failure id. Some members pass a code themselves, the others leave it to their
 * exception class. Each access creates a new exception, which must stay so: a shared one would mix
 * the stack traces of different failures.
 */
using Korvanth.Zenk.Api.Exceptions;

namespace Korvanth.Zenk.Server.Wire;

/// <summary>The error codes of the backend. Clients distinguish them by number.</summary>
internal static class Refused
{
    /// <summary>
    /// Switchboard uses this when the values of a request do not fit the method: too few, too many,
    /// a missing value or one that cannot be decoded.
    /// </summary>
    public static RpcException WrongArguments => new(400);
    /// <summary>
    /// Before the sign-in this also answers a call that does not exist, because Switchboard checks
    /// the sign-in first.
    /// </summary>
    public static RpcException NotSignedIn => new(401);
    /// <summary>
    /// Covers two cases in Switchboard: nothing is registered under the name, or the call belongs
    /// to another kind of client. A room server that tries a player's call gets the same code as
    /// for a misspelt name.
    /// </summary>
    public static RpcException UnknownCall => new(RpcException.UnknownCall);
    /// <summary>
    /// Kept apart from WrongArguments: here decryption failed, so the values were not even decoded.
    /// </summary>
    public static RpcException NotDecipherable => new(405);
    /// <summary>
    /// Stands for any exception that is not an RpcException. The client learns only this code and
    /// the failure id, while the log entry holds the same id and the details.
    /// </summary>
    public static RpcException Unexpected => new(500);
    public static RpcException ServerFull => new(RpcException.ServerFull);
    public static RpcException NotOffered => new OperationRestrictedRpcException();

    /// <summary>
    /// Where no number is passed, as here, the exception class decides the code. A member can be
    /// renamed without effect on clients, but giving it another class may change what they see.
    /// </summary>
    public static RpcException WrongVersion => new WrongVersionRpcException();
    /// <summary>
    /// Connection.Bind throws this when a connection that has signed in asks for another kind of
    /// client or another player. Binding the same pair again is accepted.
    /// </summary>
    public static RpcException NotAllowed => new NotEnoughPermissionRpcException();
    public static RpcException UnknownTicket => new TicketExpiredRpcException();
    public static RpcException WrongApiKey => new InvalidApiKeyRpcException();
    public static RpcException WrongProof => new AuthenticationFailedRpcException();
    public static RpcException MalformedProof => new GoogleInvalidCodeRpcException();
    public static RpcException UsedProof => new GoogleCodeAlreadyRedeemedRpcException();

    public static RpcException UnknownClan => new ClanNotFoundRpcException();
    public static RpcException UnknownMember => new ClanMemberNotFoundRpcException();
    public static RpcException AlreadyAsked => new RequestToJoinClanAlreadySentRpcException();
    public static RpcException AlreadyInClan => new PlayerIsAlreadyInClanRpcException();
    public static RpcException ClanIsFull => new ClanHasAlreadyFilledRpcException();
    public static RpcException ClanIsLargest => new MembersCountLimitAchievedRpcException();
    public static RpcException WrongClanTag => new InvalidClanTagRpcException();
    public static RpcException WrongClanName => new InvalidClanNameRpcException();
    public static RpcException ClanNameTaken => new ClanNameAlreadyExistsRpcException();
    public static RpcException ClanTagTaken => new ClanTagAlreadyExistsRpcException();
    public static RpcException AlreadyInvited => new InviteRequestHasAlreadySentRpcException();
    public static RpcException RestrictedWord => new ClanRestrictedWordRpcException();
    public static RpcException LeaderMustStay => new ChangeClanLeaderIsNotAllowedRpcException();
    public static RpcException NotInClan => new NotClanMemberRpcException();

    public static RpcException UnknownStat => new StatDefinitionNotFoundRpcException();
    public static RpcException NotYourStat => new StatDefinitionWrongOwnerRpcException();
    public static RpcException UnknownPlayer => new PlayerNotFoundRpcException();
    public static RpcException Blocked => new BlockedPlayerRpcException();
    public static RpcException TooManyMessages => new TooManyMessagesSentRecentlyRpcException();

    public static RpcException UnknownDefinition => new InventoryItemDefinitionNotFoundRpcException();
    public static RpcException UnknownItem => new InventoryItemNotFoundRpcException();
    public static RpcException NoPrice => new WrongCurrencyRpcException();
    public static RpcException NotEnoughFunds => new NotEnoughFundsRpcException();
    public static RpcException OwnRequest => new WrongRequestRpcException();
    public static RpcException UnknownRequest => new RequestNotFoundRpcException();
    public static RpcException WrongPrice => new WrongRequestPriceRpcException();
    public static RpcException OrderedAlready => new DuplicatePurchaseRpcException();
    public static RpcException NotTradable => new CannotBeTradedRpcException();
    public static RpcException WrongQuantity => new WrongRequestQuantityRpcException();
    public static RpcException NothingMounted => new ItemModificationNotFoundRpcException();
    public static RpcException HasCharm => new ItemSaleWithModificationRpcException();

    public static RpcException UnknownRecipe => new ExchangeRecipeNotFoundRpcException();
    public static RpcException WrongComponents => new WrongRecipeComponentsRpcException();
    public static RpcException TooFewComponents => new NotEnoughRecipeComponentsRpcException();
    public static RpcException TooManyComponents => new TooManyRecipeComponentsRpcException();
    public static RpcException TooSoon => new RecipeExecutionIntervalRpcException();
    public static RpcException NotEntitled => new RecipeExecutionDeniedRpcException();
    public static RpcException ComponentHasCharm => new RecipeComponentWithModificationRpcException();

    public static RpcException UnknownChallenge => new GameEventChallengeNotFoundRpcException();
    public static RpcException ChallengeIsDone => new ChallengeAlreadyCompletedRpcException();
    public static RpcException UnknownCoupon => new ActiveCouponNotFoundRpcException();
    public static RpcException CouponIsUsed => new CouponHasAlreadyActivatedRpcException();
    /// <summary>
    /// Also the refusal for texts of players: Clean throws it if the text is too short or too long
    /// after invisible characters and outer spaces are gone. With the default shortest of 1, a text
    /// of spaces alone is refused.
    /// </summary>
    public static RpcException OutOfRange => new InvalidArgumentRpcException();

    public static RpcException UnknownLobby => new LobbyNotFoundRpcException();
    public static RpcException NotLobbyOwner => new NotLobbyOwnerRpcException();
    public static RpcException NotLobbyMember => new NotLobbyMemberRpcException();
    public static RpcException NotInLobby => new NotInLobbyRpcException();
    public static RpcException LobbyIsClosed => new LobbyJoinRestrictedRpcException();
    public static RpcException LobbyIsFull => new LobbyIsFullRpcException();
    public static RpcException WrongLobbySize => new IncorrectLobbyParamRpcException();
    public static RpcException NotTheInviter => new NotInviteOwnerRpcException();

    public static RpcException UnknownMatch => new MatchNotFoundRpcException();
    public static RpcException UnknownAdReward => new AdRewardDefinitionNotFoundRpcException();
    public static RpcException RatedAlready => new GameVersionAlreadyRatedRpcException();
    public static RpcException NewerValuesExist => new OptimisticLockingFailureRpcException();
    public static RpcException UnknownFile => new StorageFileNotFoundRpcException();
    public static RpcException DeviceIsBanned => new DeviceIsBannedRpcException();

    /// <summary>
    /// A method and not a property, because the client needs details besides the code. The
    /// parameters travel as strings, so the numbers are converted here: a code of 3 becomes "3".
    /// The keys come from FailureParameters, and Describe copies the whole dictionary into the
    /// answer.
    /// </summary>
    public static RpcException PlayerIsBanned(long until, string reason, int code, string uid) =>
        new PlayerIsBannedRpcException
        {
            Parameters = new Dictionary<string, string>
            {
                [FailureParameters.Until] = until.ToString(),
                [FailureParameters.Reason] = reason,
                [FailureParameters.BanCode] = code.ToString(),
                [FailureParameters.Uid] = uid,
            },
        };
}
