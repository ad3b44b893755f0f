using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk;
using Korvanth.Zenk.Accounts;
using Korvanth.Zenk.Auth;
using Korvanth.Zenk.Matchmaking;
using Korvanth.Zenk.Player;
using PlayerAttributes = Korvanth.Vashmere.Match.PlayerAttributes;

namespace Korvanth.Vashmere.Practice;

/// <summary>A bot for ranked matches. Like a player, it has an account and a rating, searches for a match and accepts it.</summary>
/// <param name="accountFile">The file with the account's key. It is created on first use. Its name is the bot's number.</param>
/// <param name="levels">The maps that the waiting players have chosen.</param>
internal sealed class RankedPracticePlayer(ZenkSettings backend, string accountFile, string profile, string[] levels) : PracticePlayer
{
    /// <summary>How long to search. The players for whom it was started may have left the queue.</summary>
    private static readonly TimeSpan _searchPatience = TimeSpan.FromSeconds(60);

    /// <summary>How long to wait for the room. Another client creates it and may take long to load.</summary>
    private static readonly TimeSpan _roomPatience = TimeSpan.FromSeconds(60);
    private static readonly TimeSpan _roomPause = TimeSpan.FromSeconds(1);

    /// <summary>The account's id, or null before the bot has signed in.</summary>
    public string? Id { get; private set; }

    /// <summary>Whether the bot is in the backend's queue.</summary>
    public bool IsInQueue { get; private set; }

    protected override async Task<PlayerAttributes> EnterRoom()
    {
        BackendLifeline.Begin(ZenkEnvironment.Production, backend);
        await SignIn();
        await TakeName();
        var player = ZenkPlayerService.Instance!.Player!;
        using var patience = new CancellationTokenSource(_searchPatience);
        var match = await ZenkMatchmakingApi.Instance.MakeAsync(profile, levels, "", 1, Answer, patience.Token);
        await Join(
            new JoinOptions(MatchmakingManager.ComposeRoomName(match.Id, GameModeLoader.LoadGameMode(ModeNames.RankedDefuse)))
            {
                UserId = player.Id,
                PlayerName = player.Name,
            }
        );
        return new PlayerAttributes(player.Uid, player.Name, player.Avatar?.Data, InventoryId.None, "", "", isBot: true);
    }

    private async Task SignIn()
    {
        using var account = AccountKey.Load(accountFile);
        Id = account.PlayerId;
        var code = account.CreateAuthCode(backend.ServerKey, App.Current.Clock.GetUtcNow());
        var device = new DeviceInfo { DeviceId = Path.GetFileNameWithoutExtension(accountFile) };
        await ZenkPlayerApi.Instance.SignInAsync(new GoogleCredential(code), device);
    }

    /// <summary>New accounts are called Player0049, Player0050 and so on. In a match, nobody could tell these apart.</summary>
    private async Task TakeName()
    {
        var number = int.Parse(Path.GetFileNameWithoutExtension(accountFile));
        // The first line is the head of the table.
        if (Assets.Lines("tables/rivals.csv").ElementAtOrDefault(number) is { } name)
            await ZenkPlayerService.Instance!.SetName(name);
    }

    private void Answer(ZenkMatchmakingProgressEvent progress)
    {
        IsInQueue |= progress.State is ZenkMatchmakingState.Matchmaking or ZenkMatchmakingState.Confirmation;
        if (progress is { State: ZenkMatchmakingState.Confirmation, NewConfirmedPlayers.Count: 0 })
            AsyncDialogs.Forget(ZenkMatchmakingApi.Instance.ConfirmAsync(default));
    }

    private static async Task Join(JoinOptions room)
    {
        for (var start = Time.UnscaledNow; ; await Task.Delay(_roomPause))
            try
            {
                await MatchmakingManager.Instance.Join(Regions.Test, room, null, default);
                return;
            }
            catch (PhotonJoinRoomException refusal)
                when (refusal.Code == (short)RefusalCode.RoomNotFound && Time.UnscaledNow - start < _roomPatience.TotalSeconds) { }
    }
}
