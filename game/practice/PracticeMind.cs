/*
 * Steers one bot by producing the PlayerInput that the game would otherwise take from a human.
 * OnFrame registers the component as the input simulator and asks for a team, while ReadInput
 * builds the input. A slower look, ten times a second at most, refreshes the eyes, the shopping
 * and _aim; the calls between act on those results. A visible enemy comes first through Fight,
 * then Pursue walks to the aim, the last sighting or a random place. The ways and aims belong to
 * one level and are dropped together when no game is running.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// Plays like somebody who means well but is no master: walks the level's ways, turns to whom he sees after a moment, misses at first
/// and then less, and reloads when nobody is about.
/// </summary>
internal sealed class PracticeMind : Component, IInputSimulator
{
    private const float SightAngle = 65;
    private const float TeamPause = 0.5f;

    /// <summary>Metres from which he hits so seldom that two would stand there for a minute.</summary>
    private const float FarAway = 30;

    private readonly PracticeBody _body = new();
    private readonly PracticeEyes _eyes = new();
    private readonly PracticeShopper _shopper = new();
    private LevelWays? _ways;
    private PracticeAims? _aims;
    private PracticeAim? _aim;
    /// <summary>
    /// The destination when there is no aim. It is kept between calls until the bot arrives, or
    /// until a new sighting replaces it.
    /// </summary>
    private Vector3? _whim;
    private float _nextTeamRequest,
        _nextLook,
        _strafeUntil;
    private int _strafe;

    protected override void OnFrame()
    {
        var controls = PlayerControls.Instance;
        if (!GameController.HasInstance || controls == null)
        {
            (_ways, _aims) = (null, null);
            return;
        }
        if (controls.SourceType == InputSource.InputSimulator)
            controls.SetSimulator(this);
        if (PhotonNetwork.inRoom && PhotonNetwork.player.GetTeam() == Team.None && Time.Now >= _nextTeamRequest)
            ChooseTeam();
    }

    /// <summary>Where he is needed. The answer may be that this side is full meanwhile; then he asks again.</summary>
    private void ChooseTeam()
    {
        // Set before the check below, so that a bot who has to wait its turn also pauses before it
        // looks again.
        _nextTeamRequest = Time.Now + TeamPause;
        var players = PhotonNetwork.playerList;
        // One after the other, or all would go to the same side.
        if (players.Any(player => player.actorID < PhotonNetwork.player.actorID && player.IsBot() && player.GetTeam() == Team.None))
            return;
        var surplus = players.Count(player => player.GetTeam() == Team.Ct) - players.Count(player => player.GetTeam() == Team.Tr);
        // The smaller side gets the bot, and a tie is decided by chance. With 3 Ct and 2 Tr the
        // surplus is 1, so it asks for Tr.
        var isGuard = surplus == 0 ? Rand.Range(0, 2) == 0 : surplus < 0;
        GameController.Instance.RequestTeam(isGuard ? Team.Ct : Team.Tr);
    }

    public PlayerInput ReadInput()
    {
        _body.Rest();
        var player = PlayerManager.Instance.LocalPlayer;
        if (player == null || player.IsDead)
        {
            _body.ForgetWay();
            _eyes.Forget();
            return _body.Input;
        }
        if (Time.Now >= _nextLook)
        {
            _nextLook = Time.Now + 0.1f;
            _eyes.Look(player, SightAngle);
            _shopper.Shop(player);
            _aim = FindAim(player);
        }
        if (_eyes.Enemy != null)
            Fight(player);
        else if (_ways != null)
            Pursue(player, _ways);
        return _body.Input;
    }

    private PracticeAim? FindAim(PlayerController player)
    {
        // Tried again at each look until the level has its way points. Until then _ways is null
        // and the bot stands still unless it sees an enemy.
        if (_aims == null && Scenes.FindFirst<WayPoints>() is { Guide: var guide })
        {
            _ways = new LevelWays(guide);
            _aims = new PracticeAims(_ways, guide);
        }
        return _aims?.Find(player);
    }

    /// <summary>
    /// Input for a visible enemy. The way is forgotten, so Pursue has to find a new one afterwards.
    /// </summary>
    private void Fight(PlayerController player)
    {
        var input = _body.Input;
        _body.ForgetWay();
        _body.Take(player, GetLoadedWeapon(player.Weaponry).Slot);
        var away = _eyes.AimPoint - player.Weaponry.CameraPosition;
        var off = _body.TurnTo(player, away);
        var weapon = player.Weaponry.CurrentWeapon;
        var gun = weapon as GunController;
        // A body is as wide as half a metre.
        var isOnTarget = off < Math.Max(1.2f, MathF.Atan2(0.3f, away.Length()) * Maths.RadToDeg);
        // The allowed error in degrees grows as the enemy comes closer: about 3.4 at 5 metres,
        // while beyond roughly 14 metres the minimum of 1.2 applies. An empty magazine rules out
        // firing.
        if (gun is { Rounds.Magazine: 0 })
            input.Reload = true;
        else if (isOnTarget && _eyes.IsReady && weapon is not BombController)
            input.Fire = gun == null || gun.Parameters.RifleType == RifleType.Automatic || !_eyes.HeldFire;
        // Remembered for the next call: a gun that is not automatic then releases the trigger for
        // one call between shots.
        _eyes.HeldFire = input.Fire;

        // The upper bound is exclusive for integers, so the bot steps left, stands or steps right,
        // for 0.4 to 1.1 seconds.
        if (Time.Now >= _strafeUntil)
            (_strafe, _strafeUntil) = (Rand.Range(-1, 2), Time.Now + Rand.Range(0.4f, 1.1f));
        input.MoveX = _strafe;
        input.MoveY = gun == null || away.Length() > FarAway ? 1 : 0;
    }

    /// <summary>
    /// Falls back to the first knife or gun with rounds if the best gun has none left, even in
    /// reserve. A gun with only its magazine empty still counts as loaded, and Fight reloads it.
    /// </summary>
    private static WeaponController GetLoadedWeapon(WeaponryController weaponry)
    {
        var best = weaponry.GetBestWeapon();
        return IsEmpty(best) ? Array.Find(weaponry.GetWeapons(), IsOfUse) ?? best : best;
    }

    private static bool IsOfUse(WeaponController weapon) => weapon is KnifeController or GunController && !IsEmpty(weapon);

    private static bool IsEmpty(WeaponController weapon) => weapon is GunController { Rounds: { Magazine: 0, Reserve: 0 } };

    /// <summary>Goes where the match needs him, else after whom he has seen, else anywhere.</summary>
    private void Pursue(PlayerController player, LevelWays ways)
    {
        _body.Input.Reload = player.Weaponry.CurrentWeapon is GunController { Rounds.IsLow: true };
        if (_aim is { } aim)
        {
            if (_body.GoTo(player, aim.Place, ways))
                Act(player, aim);
            else
                _body.Take(player, player.Weaponry.GetBestWeapon().Slot);
            return;
        }
        // Moves the sighting into _whim and clears it, so that each sighting is followed only
        // once.
        if (_eyes.LastSeen is { } seen)
            (_whim, _eyes.LastSeen) = (seen, null);
        if (_body.GoTo(player, _whim ??= ways.RandomPlace(), ways))
            _whim = null;
    }

    private void Act(PlayerController player, PracticeAim aim)
    {
        var input = _body.Input;
        switch (aim.Deed)
        {
            case PracticeDeed.Plant:
                _body.Take(player, WeaponId.Bomb.GetSlot());
                // Fires only once the bomb is in hand, since a gun still held would shoot instead.
                input.Fire = player.Weaponry.CurrentWeapon is BombController;
                break;
            case PracticeDeed.Defuse:
                input.Action = true;
                break;
            default:
                // Swings the view around the aim's yaw, one full swing in about 12.6 seconds. A
                // yaw of 90 with a sweep of 30 looks from 60 to 120 degrees.
                var yaw = (aim.Yaw + aim.Sweep * MathF.Sin(Time.Now * 0.5f)) * Maths.DegToRad;
                _body.TurnTo(player, new Vector3(MathF.Sin(yaw), 0, MathF.Cos(yaw)));
                break;
        }
    }
}
