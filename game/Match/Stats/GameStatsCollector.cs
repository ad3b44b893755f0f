/*
 * Sends match analytics at two moments: the local player's numbers when the game exits, and the
 * winner when the game finishes. Before that it only gathers: the init event supplies the mode and
 * level that begin the keys, and each gun the weapon manager sets raises a count that goes out
 * with the player's numbers. Both sends are skipped without a room or a ready backend connection.
 */
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk;
using Korvanth.Zenk.Analytics;

namespace Korvanth.Vashmere.Match;

/// <summary>Collects statistics about matches for the developers: points, experience, connection, guns, winners.</summary>
public sealed class GameStatsCollector : Component
{
    /// <summary>How often the player got each gun.</summary>
    private readonly Dictionary<string, int> _guns = [];
    /// <summary>
    /// Mode and level as "mode:level". Empty until the init event arrives.
    /// </summary>
    private string _match = "";

    private static bool CanSend => PhotonNetwork.inRoom && ZenkPlayerApi.Instance.IsConnectedAndReady;

    protected override void OnCreated()
    {
        var match = GameController.Instance;
        match.GameInitEvent.AddListener(info => _match = $"{info.GameMode}:{info.LevelName}");
        match.GameExitEvent.AddListener(_ => SendPlayer(match));
        match.GameFinishedEvent.AddListener(_ => SendWinner());
        WeaponManager.Instance.SetWeaponEvent.AddListener(OnSetWeapon);
    }

    /// <summary>
    /// The check avoids asking for a weapon manager that may already be gone.
    /// </summary>
    protected override void OnDestroyed()
    {
        if (WeaponManager.HasInstance)
            WeaponManager.Instance.SetWeaponEvent.RemoveListener(OnSetWeapon);
    }

    /// <summary>
    /// Counts how often a gun is set, not different guns: gun, other weapon, same gun again gives
    /// 2. Guns that share an animation name share a count.
    /// </summary>
    private void OnSetWeapon(WeaponController weapon)
    {
        if (weapon is GunController)
            _guns[weapon.AnimationName] = _guns.GetValueOrDefault(weapon.AnimationName) + 1;
    }

    private void SendPlayer(GameController match)
    {
        if (!CanSend)
            return;
        var (analytics, player) = (ZenkAnalytics.Instance!, match.GetLocalPlayer());
        var key = $"{_match}:{player.GetTeam()}";
        analytics.SendEventValue("player_kills", key, player.GetKills());
        analytics.SendEventValue("player_assists", key, player.GetAssists());
        analytics.SendEventValue("player_deaths", key, player.GetDeaths());
        analytics.SendEventValue("player_score", key, player.GetScore());
        analytics.SendEventValue("player_xp", key, match.GetLevelUpXp());
        // Ping is grouped by the room's region instead of by match, and a value of 0 or less is
        // left out.
        if (player.GetPing() > 0)
            analytics.SendEventValue("player_ping", PhotonNetwork.room!.GetRegion(), player.GetPing());
        foreach (var (gun, times) in _guns)
            analytics.SendEventValue("weapons", $"{key}:{gun}", times);
    }

    /// <summary>Sends the winner. Only the master client does that, so that each match is counted once.</summary>
    private void SendWinner()
    {
        if (CanSend && PhotonNetwork.isMasterClient && PhotonNetwork.room is { } room && room.HasFinalWinTeam())
            ZenkAnalytics.Instance!.SendEventInc("game_winners", $"{_match}:{room.GetFinalWinTeam().Team}", 1);
    }
}
