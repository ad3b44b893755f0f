/*
 * Turns hits on the watched player into arrows from a fixed set, which OnCreated builds from
 * ImageList. SetPlayer moves the HitReceived subscription to the new player and clears the arrows
 * of the former one. OnHitReceived then assigns an arrow to the attacker, and UpdateView keeps
 * turning the active ones as the player looks around, until their time is over.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Controls;

/// <summary>Arrows around the centre that point to players who have just hit the watched player. Each attacker has one.</summary>
public sealed class HitIndicatorView : HudComponentView
{
    private static readonly int _play = Animator.Hash("Play");

    /// <summary>The arrows. They are rotated about their centre; up means in front of the player.</summary>
    [Field]
    public List<Graphic> ImageList = [];

    /// <summary>In seconds.</summary>
    [Field]
    private float _animationDuration = 1;

    private HitIndicator[] _indicators = [];
    private PlayerController? _player;

    private sealed class HitIndicator(Graphic image)
    {
        public readonly Graphic Image = image;
        public readonly Animator Animator = image.GetRequireComponent<Animator>();
        public int? ShooterId;
        public float StartTime = -1;

        /// <summary>The direction of the shot in the world.</summary>
        public Vector3 Direction;

        public bool IsActive => ShooterId != null;

        public void End()
        {
            ShooterId = null;
            Image.Enabled = false;
        }
    }

    protected override void OnCreated() => _indicators = [.. ImageList.Select(image => new HitIndicator(image))];

    public override void SetPlayer(PlayerController? player)
    {
        if (_player != null)
            _player.Hit.HitReceived -= OnHitReceived;
        _player = player;
        if (player != null)
            player.Hit.HitReceived += OnHitReceived;
        foreach (var indicator in _indicators)
            indicator.End();
    }

    public override void UpdateView(PlayerController player)
    {
        foreach (var indicator in _indicators)
            if (indicator.IsActive)
                Update(indicator, player.Transform.Forward);
    }

    private void OnHitReceived(NetworkMessage hit)
    {
        // The attacker is read from LastAttacker, not from the message, so it has to be set before
        // HitReceived is raised.
        var shooter = _player!.Hit.LastAttacker!.actorID;
        // Another hit by the same shooter restarts their arrow instead of taking a second one. A
        // free arrow has a null ShooterId, which equals no actor.
        var indicator = Array.Find(_indicators, i => i.ShooterId == shooter) ?? TakeFreeOrOldest();
        indicator.Image.Enabled = true;
        (indicator.ShooterId, indicator.StartTime, indicator.Direction) = (shooter, Time.Now, hit.direction);
        indicator.Animator.SetTrigger(_play);
        // Without this, the arrow would show its former angle until the next update.
        UpdateView(_player);
    }

    /// <summary>
    /// If all arrows are in use, the one hit longest ago changes its shooter: of the start times
    /// 5.0, 4.2 and 4.8, the second.
    /// </summary>
    private HitIndicator TakeFreeOrOldest() =>
        Array.Find(_indicators, indicator => !indicator.IsActive) ?? _indicators.MinBy(indicator => indicator.StartTime)!;

    private void Update(HitIndicator indicator, Vector3 ahead)
    {
        // The shot flies towards the player, so its reverse points to the shooter. Heights are
        // dropped, as only the turn around the vertical axis counts. For a shot along (0, 0, -1)
        // at a player who faces (0, 0, 1), both vectors are equal, the angle is 0 and the arrow
        // points up.
        var toShooter = -indicator.Direction with { Y = 0 };
        var angle = MathUtils.SignedAngle(toShooter, ahead with { Y = 0 }, Vector3.UnitY);
        indicator.Image.Transform.LocalRotation = Maths.Euler(0, 0, -angle);
        if (Time.Now - indicator.StartTime > _animationDuration)
            indicator.End();
    }
}
