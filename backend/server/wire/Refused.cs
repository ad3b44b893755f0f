/*
 * Gives each refusal of a call a name and a fixed number, so that code can write "throw
 * Refused.TooSoon" and the client can tell the cases apart. Every access creates a new exception,
 * so no stack trace or parameters are shared between calls. The numbers are a contract with the
 * clients: a name can change freely, but a changed number would be taken for another error or for
 * none they know.
 */
namespace Korvanth.Zenk.Server.Wire;

/// <summary>The error codes of the backend. Clients distinguish them by number.</summary>
internal static class Refused
{
    /// <summary>
    /// Also the answer to a purchase receipt that is not valid JSON or is a JSON null.
    /// </summary>
    public static RpcException WrongArguments => new(400);
    public static RpcException NotSignedIn => new(401);
    public static RpcException UnknownCall => new(404);
    public static RpcException NotDecipherable => new(405);
    public static RpcException Unexpected => new(500);
    public static RpcException ServerFull => new(600);
    /// <summary>
    /// Purchases use it when packs are not sold, or when the special offer is not open for this
    /// player.
    /// </summary>
    public static RpcException NotOffered => new(1100);

    public static RpcException WrongVersion => new(2000);
    /// <summary>
    /// Among other cases, a connection that is already bound gets this when it tries to become
    /// another player or another kind of peer.
    /// </summary>
    public static RpcException NotAllowed => new(2002);
    public static RpcException UnknownTicket => new(2003);
    public static RpcException WrongApiKey => new(2007);
    /// <summary>
    /// A purchase gets this if the signature does not match the player's key, if the receipt names
    /// another player, or if it has no token. A receipt used before is no error and returns an
    /// empty result.
    /// </summary>
    public static RpcException WrongProof => new(2104);
    public static RpcException MalformedProof => new(2201);
    public static RpcException UsedProof => new(2202);

    public static RpcException UnknownClan => new(2008);
    public static RpcException UnknownMember => new(2009);
    public static RpcException AlreadyAsked => new(2010);
    public static RpcException AlreadyInClan => new(2011);
    public static RpcException ClanIsFull => new(2013);
    public static RpcException ClanIsLargest => new(2015);
    public static RpcException WrongClanTag => new(2016);
    public static RpcException WrongClanName => new(2017);
    public static RpcException ClanNameTaken => new(2018);
    public static RpcException ClanTagTaken => new(2019);
    public static RpcException AlreadyInvited => new(2020);
    public static RpcException RestrictedWord => new(2022);
    public static RpcException LeaderMustStay => new(2023);
    public static RpcException NotInClan => new(2024);

    public static RpcException UnknownStat => new(2301);
    public static RpcException NotYourStat => new(2302);
    public static RpcException UnknownPlayer => new(3101);
    public static RpcException Blocked => new(3102);
    public static RpcException TooManyMessages => new(3104);

    public static RpcException UnknownDefinition => new(3201);
    public static RpcException UnknownItem => new(3202);
    public static RpcException NoPrice => new(3302);
    public static RpcException NotEnoughFunds => new(3303);
    public static RpcException OwnRequest => new(3305);
    public static RpcException UnknownRequest => new(3306);
    public static RpcException WrongPrice => new(3307);
    public static RpcException OrderedAlready => new(3312);
    public static RpcException NotTradable => new(3313);
    public static RpcException WrongQuantity => new(3314);
    public static RpcException NothingMounted => new(3322);
    public static RpcException HasCharm => new(3324);

    public static RpcException UnknownRecipe => new(3401);
    public static RpcException WrongComponents => new(3402);
    public static RpcException TooFewComponents => new(3403);
    public static RpcException TooManyComponents => new(3404);
    /// <summary>
    /// Also used outside of recipes: for gold beyond the player's daily allowance, and for too many
    /// gold purchases from one address.
    /// </summary>
    public static RpcException TooSoon => new(3405);
    public static RpcException NotEntitled => new(3407);
    public static RpcException ComponentHasCharm => new(3408);

    public static RpcException UnknownChallenge => new(3701);
    public static RpcException ChallengeIsDone => new(3702);
    public static RpcException UnknownCoupon => new(3801);
    public static RpcException CouponIsUsed => new(3802);
    /// <summary>
    /// Purchases use it for a product id that belongs neither to the level packs nor to the
    /// bundles.
    /// </summary>
    public static RpcException OutOfRange => new(4001);

    public static RpcException UnknownLobby => new(5001);
    public static RpcException NotLobbyOwner => new(5002);
    public static RpcException NotLobbyMember => new(5003);
    public static RpcException NotInLobby => new(5004);
    public static RpcException LobbyIsClosed => new(5005);
    public static RpcException LobbyIsFull => new(5006);
    public static RpcException WrongLobbySize => new(5008);
    public static RpcException NotTheInviter => new(5010);

    public static RpcException UnknownMatch => new(5101);
    public static RpcException UnknownAdReward => new(6102);
    public static RpcException RatedAlready => new(6201);
    public static RpcException NewerValuesExist => new(7002);
    public static RpcException UnknownFile => new(9901);
    public static RpcException DeviceIsBanned => new(9998);

    /// <summary>
    /// The only refusal here that carries details. They travel as texts, so the numbers are
    /// converted, and the keys must keep their exact spelling for whoever reads them.
    /// </summary>
    public static RpcException PlayerIsBanned(long until, string reason, int code, string uid) =>
        new(9999)
        {
            Parameters = new Dictionary<string, string>
            {
                ["until"] = until.ToString(),
                ["reason"] = reason,
                ["banCode"] = code.ToString(),
                ["uid"] = uid,
            },
        };
}
