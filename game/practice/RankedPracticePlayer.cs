using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk;
using Korvanth.Zenk.Accounts;
using Korvanth.Zenk.Auth;
using Korvanth.Zenk.Matchmaking;
using Korvanth.Zenk.Player;
using PlayerAttributes = Korvanth.Vashmere.Match.PlayerAttributes;

namespace Korvanth.Vashmere.Practice;

/// <summary>Answers a ranked search. Like everybody there, they have an account, search, accept the match, and have a rating.</summary>
/// <param name="accountFile">The key of the account, made when it is first used.</param>
/// <param name="levels">The maps that those who wait would play.</param>
internal sealed class RankedPracticePlayer(ZenkSettings backend, string accountFile, string profile, string[] levels) : PracticePlayer
{
    private const string Region = "testfra01";
    private const string Mode = "RankedDefuse";

    /// <summary>The others in the queue may have left meanwhile.</summary>
    private static readonly TimeSpan _searchPatience = TimeSpan.FromSeconds(60);

    /// <summary>The room is made by somebody else, who may have to load more before.</summary>
    private static readonly TimeSpan _roomPatience = TimeSpan.FromSeconds(60);
    private static readonly TimeSpan _roomPause = TimeSpan.FromSeconds(1);

    /// <summary>Null before the sign-in.</summary>
    public string? Id { get; private set; }

    /// <summary>From now on the backend counts them among those who wait.</summary>
    public bool IsInQueue { get; private set; }

    protected override async Task<PlayerAttributes> EnterRoom()
    {
        BackendLifeline.Begin(ZenkEnvironment.Production, backend);
        await SignIn();
        var player = ZenkPlayerService.Instance!.Player!;
        using var patience = new CancellationTokenSource(_searchPatience);
        var match = await ZenkMatchmakingApi.Instance.MakeAsync(profile, levels, "", 1, Answer, patience.Token);
        await Join(
            new JoinOptions(MatchmakingManager.ComposeRoomName(match.Id, GameModeLoader.LoadGameMode(Mode)))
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
        var code = account.CreateAuthCode(backend.Key, backend.Iv, App.Current.Clock.GetUtcNow());
        var device = new DeviceInfo { DeviceId = Path.GetFileNameWithoutExtension(accountFile) };
        await ZenkPlayerApi.Instance.SignInAsync(new GoogleCredential(code), device);
    }

    private void Answer(ZenkMatchmakingProgressEvent progress)
    {
        IsInQueue |= progress.State is ZenkMatchmakingState.Matchmaking or ZenkMatchmakingState.Confirmation;
        if (progress is { State: ZenkMatchmakingState.Confirmation, NewConfirmedPlayers.Count: 0 })
            _ = ZenkMatchmakingApi.Instance.ConfirmAsync(default);
    }

    private static async Task Join(JoinOptions room)
    {
        for (var start = Time.UnscaledNow; ; await Task.Delay(_roomPause))
            try
            {
                await MatchmakingManager.Instance.Join(Region, room, null, default);
                return;
            }
            catch (PhotonJoinRoomException refusal)
                when (refusal.Code == (short)RefusalCode.RoomNotFound && Time.UnscaledNow - start < _roomPatience.TotalSeconds) { }
    }
}
