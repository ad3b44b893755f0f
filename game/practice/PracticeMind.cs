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
    private const float TurnSpeed = 260;
    private const float SightAngle = 65;
    private const float TeamPause = 0.5f;

    private readonly PlayerInput _input = new();
    private readonly Queue<Vector3> _way = new();
    private readonly PracticeEyes _eyes = new();
    private LevelWays? _ways;
    private float _nextTeamRequest,
        _nextLook,
        _stuckSince,
        _strafeUntil;
    private int _strafe;
    private Vector3 _lastPlace;

    protected override void OnFrame()
    {
        var controls = PlayerControls.Instance;
        if (!GameController.HasInstance || controls == null)
        {
            _ways = null;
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
        _nextTeamRequest = Time.Now + TeamPause;
        var players = PhotonNetwork.playerList;
        // One after the other, or all would go to the same side.
        if (players.Any(player => player.actorID < PhotonNetwork.player.actorID && player.IsBot() && player.GetTeam() == Team.None))
            return;
        var surplus = players.Count(player => player.GetTeam() == Team.Ct) - players.Count(player => player.GetTeam() == Team.Tr);
        var isGuard = surplus == 0 ? Rand.Range(0, 2) == 0 : surplus < 0;
        GameController.Instance.RequestTeam(isGuard ? Team.Ct : Team.Tr);
    }

    public PlayerInput ReadInput()
    {
        (_input.MoveX, _input.MoveY, _input.Look, _input.WeaponSlot) = (0, 0, default, -1);
        _input.Fire = _input.Aim = _input.Reload = _input.Jump = _input.Crouch = false;
        var player = PlayerManager.Instance.LocalPlayer;
        if (player == null || player.IsDead)
        {
            _way.Clear();
            _eyes.Forget();
            return _input;
        }
        if (Time.Now >= _nextLook)
        {
            _nextLook = Time.Now + 0.1f;
            _eyes.Look(player, SightAngle);
        }
        if (_eyes.Enemy != null)
            Fight(player);
        else
            Roam(player);
        return _input;
    }

    private void Fight(PlayerController player)
    {
        var away = _eyes.AimPoint - player.Weaponry.CameraPosition;
        var off = TurnTo(player, away);
        var gun = player.Weaponry.CurrentWeapon as GunController;
        // A body is as wide as half a metre.
        var isOnTarget = off < Math.Max(1.2f, MathF.Atan2(0.3f, away.Length()) * Maths.RadToDeg);
        if (gun is { Rounds.Magazine: 0 })
            _input.Reload = true;
        else if (isOnTarget && _eyes.IsReady)
            _input.Fire = gun == null || gun.Parameters.RifleType == RifleType.Automatic || !_eyes.HeldFire;
        _eyes.HeldFire = _input.Fire;

        if (Time.Now >= _strafeUntil)
            (_strafe, _strafeUntil) = (Rand.Range(-1, 2), Time.Now + Rand.Range(0.4f, 1.1f));
        _input.MoveX = _strafe;
        _input.MoveY = gun == null ? 1 : 0;
        _way.Clear();
    }

    private void Roam(PlayerController player)
    {
        var place = player.Transform.Position;
        _input.Reload = player.Weaponry.CurrentWeapon is GunController { Rounds.IsLow: true };
        if (_way.Count == 0)
        {
            _ways ??= Scenes.FindFirst<WayPoints>() is { } guide ? new LevelWays(guide.Guide) : null;
            if (_ways == null)
                return;
            _ways.Find(place, _eyes.LastSeen ?? _ways.RandomPlace(), _way);
            _eyes.LastSeen = null;
            (_lastPlace, _stuckSince) = (place, Time.Now);
        }
        while (_way.TryPeek(out var passed) && ((passed - place) with { Y = 0 }).Length() < 0.6f)
            _way.Dequeue();
        if (!_way.TryPeek(out var next))
            return;
        var ahead = (next - place) with { Y = 0 };
        if (TurnTo(player, ahead) < 40)
            _input.MoveY = 1;
        WatchForObstacles(place);
    }

    /// <summary>Whoever does not get on jumps, and then looks for another way.</summary>
    private void WatchForObstacles(Vector3 place)
    {
        if (Vector3.Distance(place, _lastPlace) > 0.5f)
            (_lastPlace, _stuckSince) = (place, Time.Now);
        var stuck = Time.Now - _stuckSince;
        _input.Jump = stuck is > 0.6f and < 0.8f;
        if (stuck > 1.5f)
            _way.Clear();
    }

    /// <returns>By how many degrees he looks past it.</returns>
    private float TurnTo(PlayerController player, Vector3 direction)
    {
        if (direction.LengthSquared() < 1e-4f)
            return 0;
        var now = player.Aim.AimAngles;
        var yaw = Maths.DeltaAngle(now.Y, MathF.Atan2(direction.X, direction.Z) * Maths.RadToDeg);
        var pitch = Maths.DeltaAngle(now.X, -MathF.Asin(Math.Clamp(Vector3.Normalize(direction).Y, -1, 1)) * Maths.RadToDeg);
        var most = TurnSpeed * Time.Delta;
        // A hand slows down before its goal.
        _input.Look = new(-Math.Clamp(pitch * 0.35f, -most, most), Math.Clamp(yaw * 0.35f, -most, most));
        return MathF.Sqrt(yaw * yaw + pitch * pitch);
    }
}
