/*
 * Runs the weapon ladder on each client from the level stored for each player. Local kills and
 * deaths only send requests through ArmsRaceRpcHelper. When the helper has applied a change, it
 * calls OnPlayerLevelUp or OnPlayerLevelDown, which update the weapon, the messages and the music.
 * The two leader fields are a cache: FindLeaders fills them, and HighlightLeader must run
 * afterwards to move the highlight.
 */
using Korvanth.Vashmere.Cameras;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.ArmsRace;

/// <summary>
/// Every player climbs the same list of weapons with a few kills each. The last kill with the last weapon ends the match. A knife kill
/// moves its player one weapon up and the victim one down. So does killing the leader of the other team.
/// </summary>
public sealed class ArmsRaceController : RoundlessController
{
    /// <summary>The display has room for this many marks.</summary>
    public const int MaxKillsPerWeapon = 8;

    /// <summary>The weapons in the order in which players get them.</summary>
    [Field]
    private ArmsRaceWeapon[] _weapons = [];

    /// <summary>How long players are protected after a spawn, in seconds.</summary>
    [Field]
    private float _untouchableTime;

    /// <summary>The sounds after kills.</summary>
    [Field]
    private ArmsRaceSoundEvents _armsRaceSoundEvents = new();

    /// <summary>
    /// Comes from the last FindLeaders call. Null while nobody in that team is above level 0.
    /// </summary>
    private PhotonPlayer? _enemyLeader;
    private PhotonPlayer? _teamLeader;
    private HighlightEffect _leaderHighlight = null!;
    /// <summary>
    /// Keeps the music from being started again when a second player reaches the last weapon.
    /// </summary>
    private bool _isFinalMusicOn;

    /// <summary>The weapons in order.</summary>
    public ArmsRaceWeapon[] Ladder => _weapons;

    protected override IGameStateHandler CreatePlayState() => new ArmsRaceRunningPhase();

    protected override IGameStateHandler CreateWinnersState(double seconds) => new PersonalWinnersState(seconds);

    public override IComparer<PhotonPlayer> GetPlayerComparer() => new ArmsRacePlayerComparer();

    /// <summary>
    /// Teams still matter here: they decide which weapon a ladder step gives and who counts as the
    /// enemy leader.
    /// </summary>
    public override bool IsFreeForAll => true;

    protected override void InitManagers()
    {
        base.InitManagers();
        WeaponManager.Instance.infiniteReserveAmmo = true;
    }

    protected override void OnManagersInitialized()
    {
        base.OnManagersInitialized();
        _leaderHighlight = MainCamera.AddComponent<HighlightEffect>();
        LoadSoundEvent(_armsRaceSoundEvents.KillSound);
        LoadSoundEvent(_armsRaceSoundEvents.LevelUpSound);
    }

    protected override void RegisterNetworkObjects(Photon.NetworkObjectPool pool)
    {
        base.RegisterNetworkObjects(pool);
        pool.RegisterSingleton<ArmsRaceRpcHelper>();
    }

    protected override IEnumerator InitNetworkManagers()
    {
        yield return base.InitNetworkManagers();
        yield return ArmsRaceRpcHelper.Spawn();
        // The callbacks belong to the spawned singleton, so they can only be set after the spawn
        // step.
        ArmsRaceRpcHelper.Instance.LevelUpApplied = OnPlayerLevelUp;
        ArmsRaceRpcHelper.Instance.LevelDownApplied = OnPlayerLevelDown;
    }

    protected override void InitHudViews()
    {
        base.InitHudViews();
        var stats = Display.PersonalGameStatsView;
        stats.ShowScores = stats.ShowLeaders = true;
        stats.Show();
        stats.ShowTimerPanel(false);
        Display.StatisticsView.ClearScores();
        var indicator = GameHud.GetView<ArmsRaceNextWeaponIndicator>();
        // UpdateView reads the ladder through this reference, so it is set before the indicator
        // joins the display.
        indicator.Controller = this;
        Display.AddComponent(indicator);
    }

    protected override void ConfigureSpawner(PlayerSpawner spawner) => spawner.UntouchableSeconds = _untouchableTime;

    protected override void OnTeamJoined()
    {
        // The base call comes second, so the leaders already fit the new team when it runs.
        FindLeaders();
        base.OnTeamJoined();
    }

    protected override void OnTeamChanged()
    {
        FindLeaders();
        base.OnTeamChanged();
    }

    protected override void OnPlayerSpawned(PlayerController player)
    {
        base.OnPlayerSpawned(player);
        GiveLadderWeapon();
        HighlightLeader();
    }

    /// <summary>Gives the player only the weapon of their level and a knife.</summary>
    private void GiveLadderWeapon()
    {
        // A finished player's level equals the number of weapons and would be past the end of the
        // array. With 10 weapons, level 9 is the last index and level 10 returns here.
        if (PlayerController == null || GetLocalPlayer().GetLevel() >= _weapons.Length)
            return;
        var id = _weapons[GetLocalPlayer().GetLevel()].IdFor(PlayerController.Team);
        // A knife step gives the knife that the player has equipped, not the one in the list.
        if (id.IsKnife())
            id = WeaponMaterialManager.Instance.GetEquippedKnifeId();
        SetPlayerWeapon(id);
        // Clears what earlier levels left behind. A new weapon in slot 1 empties only slot 2, and
        // one in neither slot empties both.
        foreach (var slot in (ReadOnlySpan<byte>)[1, 2])
            if (slot != id.GetSlot())
                PlayerController.Weaponry.RemoveWeapon(slot);
    }

    protected override IEnumerator CreateDeathRoutine(HitEvent hit, int takenDamage, int givenDamage)
    {
        // The method is not an iterator, so the request goes out at the call and not when the
        // returned routine first runs. It lowers the local player's level; the killer's client
        // asks for its own step up.
        if (hit.Weapon.Id.IsKnife())
            ArmsRaceRpcHelper.Instance.RequestLevelDown();
        return base.CreateDeathRoutine(hit, takenDamage, givenDamage);
    }

    protected override void OnLocalSuicide()
    {
        ArmsRaceRpcHelper.Instance.RequestLevelDown();
        base.OnLocalSuicide();
    }

    protected override void OnLocalPlayerKilled(HitEvent hit)
    {
        base.OnLocalPlayerKilled(hit);
        // Kills outside the running phase, such as while the winners are shown, must not move
        // anybody on the ladder.
        if (CurrentState is ArmsRaceRunningPhase)
            OnLocalKillWithWeapon(hit.Weapon.Id, hit.Victim);
    }

    private void OnLocalKillWithWeapon(WeaponId weaponId, PhotonPlayer victim)
    {
        var player = GetLocalPlayer();
        var level = player.GetLevel();
        // The player may have just died. Then read their team from the room.
        var team = PlayerController != null ? PlayerController.Team : GetLocalTeam();
        // The && binds before the ||. A kill counts with the weapon of the current level or with
        // any knife; a late hit by the previous level's weapon after a level up adds nothing.
        if (level >= _weapons.Length || weaponId != _weapons[level].IdFor(team) && !weaponId.IsKnife())
            return;
        var kills = player.AddWeaponKill();
        // A player who leads their own team gets no extra step for killing the other leader.
        var isLeaderKill = victim == _enemyLeader && player != _teamLeader;
        // The count returns to 0 only when a level change is applied. With a score of 3, the third
        // kill asks for the step; a fourth kill before the answer makes 4 and does not ask again
        // by its count.
        if (kills == _weapons[level].Score || weaponId.IsKnife() || isLeaderKill)
            ArmsRaceRpcHelper.Instance.RequestLevelUp();
        if (isLeaderKill)
            Display.AlertView.Show(Texts.Get("ArmsRace/YouKilledLeader"));
        PlaySoundEvent(_armsRaceSoundEvents.KillSound);
    }

    /// <summary>
    /// With 10 weapons this is true at level 9 only. At level 10 the player has finished and it is
    /// false again.
    /// </summary>
    private bool IsOnLastWeapon(PhotonPlayer player) => player.GetLevel() + 1 == _weapons.Length;

    private void OnPlayerLevelUp(PhotonPlayer player)
    {
        // Checked for remote players too, because the music plays for everybody once anyone holds
        // the last weapon.
        if (IsOnLastWeapon(player))
            StartFinalWeaponMusic();
        if (player.IsLocal)
        {
            // A finished player has no further weapon to announce or receive.
            if (player.GetLevel() >= _weapons.Length)
                return;
            if (IsOnLastWeapon(player))
                Display.AlertView.Show(Texts.Get("ArmsRace/YouReachedLastWeapon"));
            GameHud.GetView<LevelUpIndicator>().ShowLevelUp(player.GetLevel(), _weapons.Length);
            PlaySoundEvent(_armsRaceSoundEvents.LevelUpSound);
            GiveLadderWeapon();
        }
        FindLeaders();
        HighlightLeader();
    }

    private void OnPlayerLevelDown(PhotonPlayer player)
    {
        if (player.IsLocal)
            GiveLadderWeapon();
        // One player's fall must not stop the music while another player is still on the last
        // weapon.
        if (_isFinalMusicOn && !PhotonNetwork.playerList.Any(IsOnLastWeapon))
            StopFinalWeaponMusic();
    }

    private void StartFinalWeaponMusic()
    {
        if (!_isFinalMusicOn)
            SoundManager.Instance.StartGameModeMusic();
        _isFinalMusicOn = true;
    }

    private void StopFinalWeaponMusic()
    {
        SoundManager.Instance.EndGameModeMusic();
        _isFinalMusicOn = false;
    }

    private void FindLeaders()
    {
        var team = GetLocalTeam();
        _enemyLeader = FindLeader(TeamUtils.GetOpposite(team));
        _teamLeader = FindLeader(team);
    }

    /// <summary>Returns the leader of a team, or null if all of them still have the first weapon.</summary>
    private static PhotonPlayer? FindLeader(Team team) =>
        PhotonNetwork.playerList.GetByTeam(team).OrderByLevel() is [var best, ..] && best.GetLevel() > 0 ? best : null;

    /// <summary>Highlights the other team's leader through walls.</summary>
    private void HighlightLeader() =>
        _leaderHighlight.Target =
            _enemyLeader is not null && GetLocalPlayer() != _teamLeader
                ? PlayerManager.Instance.GetPlayerByActorId(_enemyLeader.actorID)
                : null;

    protected override void OnRemotePlayerSpawned(PlayerController player)
    {
        base.OnRemotePlayerSpawned(player);
        HighlightLeader();
    }

    protected override void OnRemotePlayerDestroyed(PlayerController player)
    {
        base.OnRemotePlayerDestroyed(player);
        // Releases the highlight from an object that is going away. HighlightLeader sets it again
        // when a remote player spawns.
        if (_leaderHighlight.Target == player)
            _leaderHighlight.Target = null;
    }

    protected override void OnPlayerTeamChanged(PhotonPlayer player)
    {
        base.OnPlayerTeamChanged(player);
        FindLeadersWithout(player);
    }

    public override void OnPlayerDisconnected(PhotonPlayer otherPlayer)
    {
        base.OnPlayerDisconnected(otherPlayer);
        FindLeadersWithout(otherPlayer);
    }

    /// <summary>
    /// Searches again only if the given player is one of the cached leaders. Both fields are
    /// renewed before HighlightLeader reads them.
    /// </summary>
    private void FindLeadersWithout(PhotonPlayer player)
    {
        if (player != _enemyLeader && player != _teamLeader)
            return;
        FindLeaders();
        HighlightLeader();
    }

    public override bool IsWeaponDropSupported => false;
}
