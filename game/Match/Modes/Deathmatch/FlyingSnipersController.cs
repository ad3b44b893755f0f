using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Deathmatch;

/// <summary>Deathmatch with sniper rifles and low gravity. Kills in the air bring the most points.</summary>
public sealed class FlyingSnipersController : DeathmatchController
{
    /// <summary>The points for a kill by a player in the air.</summary>
    [Field]
    private int _airScore = 3;

    /// <summary>The points for any other kill.</summary>
    [Field]
    private int _groundScore = 2;

    /// <summary>The sounds of special kills.</summary>
    [Field]
    private FlyingSnipersSoundEvents _flyingSnipersSoundEvents = new();

    private bool IsLocalPlayerAirborne => PlayerController != null && PlayerController.Movement.CurrentStateId() == MovementStateId.Jump;

    protected override WeaponId[] GetWeaponIds() => [WeaponId.M40, .. WeaponResources.GetKnifeIds()];

    protected override void InitMovementConstants()
    {
        base.InitMovementConstants();
        PlayerPhysicsSettings.Gravity = 4;
        PlayerPhysicsSettings.JumpSpeed = 6;
        PlayerPhysicsSettings.AccurateInAir = true;
    }

    protected override void OnManagersInitialized()
    {
        base.OnManagersInitialized();
        LoadSoundEvent(_flyingSnipersSoundEvents.JumpKillSoundEvent);
    }

    protected override WeaponShop? CreateShop() => null;

    protected override void GivePistol() { }

    protected override void GivePrimary() => SetPlayerWeapon(WeaponId.M40);

    protected override void AddKillScore(HitEvent hit)
    {
        if (IsLocalPlayerAirborne)
            GameHud.GetView<LevelUpIndicator>().ShowScoreUp(_airScore);
        GetLocalPlayer().AddScore(IsLocalPlayerAirborne ? _airScore : _groundScore);
    }

    protected override void AddAssistScore() => GetLocalPlayer().AddScore(1);

    protected override void PlayKillSound(HitEvent hit)
    {
        if (IsLocalPlayerAirborne)
            PlaySoundEvent(_flyingSnipersSoundEvents.JumpKillSoundEvent);
        else
            base.PlayKillSound(hit);
    }
}

public sealed class FlyingSnipersSoundEvents
{
    /// <summary>The sound when the player has killed somebody while in the air.</summary>
    [Field]
    private string _jumpKillSoundEvent = "";

    public string JumpKillSoundEvent => _jumpKillSoundEvent;
}
