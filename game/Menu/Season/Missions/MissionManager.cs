using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Missions;

/// <summary>The mission that the player has just started. The match that follows shows its progress.</summary>
public static class GameMissionContext
{
    private static readonly PerApp<GameMission?> _current = new();

    public static GameMission? Current
    {
        get => _current.Value;
        set => _current.Value = value;
    }
}

/// <summary>Starts missions. Depending on the mission, it searches for a match or creates a party.</summary>
public sealed class MissionManager : LazySingleton<MissionManager>
{
    /// <summary>Starts a mission. Asks the player for a region first if they have not chosen one.</summary>
    public void RunMission(GameMission gameMission)
    {
        if (Regions.TryGetSelectedRegion() is { } server)
            RunMission(server, gameMission);
        else
            RegionSelectController.Instance!.Open(
                chosen =>
                {
                    if (chosen != null)
                        RunMission(chosen, gameMission);
                },
                saveSelection: true
            );
    }

    public async void RunMission(PhotonServer server, GameMission gameMission)
    {
        if (!CanRunMission(gameMission))
            return;
        GameMissionContext.Current = gameMission;
        try
        {
            await Launch(server, gameMission);
        }
        finally
        {
            GameMissionContext.Current = null;
        }
    }

    private static Task Launch(PhotonServer server, GameMission mission)
    {
        var party = ZenkLobbyService.Instance!.PresentLobby;
        if (mission.IsFriend)
            return LobbyActions.IsFriendLobby(party) ? Task.CompletedTask : LobbyActions.CreateFriendLobby();
        if (mission.IsClan)
            return LobbyActions.IsClanLobby(party) ? Task.CompletedTask : LobbyActions.CreateClanLobby();
        var options = new PlayOptions { GameMode = mission.GameMode, Levels = mission.Level.Length > 0 ? [mission.Level] : [] };
        return PlayController.Instance!.PlayAsync(server, options);
    }

    /// <summary>Returns whether the player can start the mission, and shows the reason if they can't.</summary>
    public bool CanRunMission(GameMission gameMission)
    {
        if (gameMission.GameMode == ModeNames.RankedDefuse)
            return RankedProfileManager.Instance.IsRankedUnlocked || Refuse("Common/Warning", "RankedMatchmaking/RankedGamesNotAvailable");
        if (!gameMission.IsClan)
            return true;
        var clans = ZenkClanService.Instance!;
        if (!clans.IsInClan())
            return Refuse("Common/Error", "Clan/YouAreNotInTheClan");
        return clans.GetMyClanMember().HasPermission(ZenkClanMemberRolePermission.CreateClanBattle)
            || Refuse("Common/Error", "ClanMatchmaking/OnlyElderCanStart");
    }

    private static bool Refuse(string title, string reason)
    {
        Dialogs.Message(Texts.Get(title), Texts.Get(reason));
        return false;
    }
}
