/*
 * Builds the player-facing messages for a ranked search, from the first connection to the reason
 * it failed. RankedProgressHandler asks for the connecting text once and then for a state text
 * with each report, while SearchFailures picks a GetLocalizedMsg overload by the type of the
 * exception. Most failure texts go through Error, which puts the error section in front of the
 * key. Failed room connections go through GetRoomConnectionText instead, which adds technical
 * details. The class keeps no state of its own.
 */
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Zenk.Matchmaking;
using Korvanth.Zenk.Matchmaking.Api.Exceptions;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>The texts for the progress and the errors of a ranked search.</summary>
public static class RankedMatchmakingTexts
{
    public static string GetConnectingText() => Texts.Get("RankedMatchmaking/Connecting");

    /// <summary>
    /// A state without an arm gives an empty text instead of an exception, so progress reports can
    /// pass on whatever state they carry.
    /// </summary>
    public static string GetStateText(ZenkMatchmakingState state) =>
        state switch
        {
            ZenkMatchmakingState.GroupWait => Texts.Get("RankedMatchmaking/GroupWaitState"),
            ZenkMatchmakingState.Matchmaking => Texts.Get("RankedMatchmaking/MatchmakingState"),
            ZenkMatchmakingState.Confirmation => Texts.Get("RankedMatchmaking/ConfirmationState"),
            _ => "",
        };

    /// <summary>
    /// Unlike GetStateText, this throws for a cause without an arm, so a new cause needs its own
    /// arm here.
    /// </summary>
    public static string GetLocalizedMsg(ZenkMatchmakingFailException failure) =>
        failure.Fail.Cause switch
        {
            ZenkMatchmakingFailCause.Unknown => "Something went wrong",
            ZenkMatchmakingFailCause.GroupWaitTimeout => Error("GroupWaitTimeout"),
            ZenkMatchmakingFailCause.GroupMemberDisconnected => Error("GroupMemberDisconnected"),
            ZenkMatchmakingFailCause.GroupMemberNotConfirmed => GetNotConfirmedText(failure.Fail.Group.GetNotConfirmedPlayers()),
            var cause => throw new ArgumentOutOfRangeException(nameof(ZenkMatchmakingFail.Cause), cause, null),
        };

    private static string GetNotConfirmedText(IReadOnlyCollection<ZenkMatchmakingPlayer> late)
    {
        // Names are cleaned one by one before joining, so two late players give the error text
        // followed by "A, B".
        var text = $"{Error("PlayersNotConfirmed")} {string.Join(", ", late.Select(player => TextUtils.CleanText(player.Name)))}";
        // If the local player is among the late ones, a line addressed to them goes above the
        // list, which still contains their name.
        return late.Any(player => player.Id == ZenkPlayerService.Instance?.Player?.Id) ? $"{Error("YouNotConfirmed")}\n{text}" : text;
    }

    public static string GetLocalizedMsg(MatchmakingBannedRpcException _) => Error("MatchmakingBanned");

    /// <summary>
    /// Without a region, the placeholder in the text is filled with an empty string.
    /// </summary>
    public static string GetLocalizedMsg(InvalidMatchmakingProfileRpcException _, PhotonServer? region) =>
        TextUtils.Format(Error("RegionNotSupported"), region == null ? "" : Regions.GetDisplayName(region));

    public static string GetLocalizedMsg(PhotonConnectionFailedException failure, PhotonServer? region) =>
        GetRoomConnectionText(failure, region?.ToString());

    public static string GetLocalizedMsg(RpcSupport.ConnectionFailedException _) => Error("MatchmakingServerConnectionFailed");

    /// <param name="region">Shown with the technical details, so that players can report the problem.</param>
    public static string GetRoomConnectionText(PhotonConnectionFailedException failure, string? region)
    {
        // On a friend's server, this port may never have been open.
        var text =
            HomeServer.Current?.Friend == null
                ? Texts.Get("Common/ServerConnectionFailed")
                : TextUtils.Format(Texts.Get("Play/FriendsMatchesDoNotAnswer"), EmbeddedRooms.Port);
        // The details go on a second line, and a null region simply prints as nothing.
        return $"{text}\n({region} {failure.ServerConnection} {failure.ServerAddress} {failure.DisconnectCause})";
    }

    private static string Error(string name) => Texts.Get("RankedMatchmakingError/" + name);
}
