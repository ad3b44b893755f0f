/*
 * Connects the recoil wall, the damage dummy and their panel. SetUp waits for the local player,
 * dresses the dummy and attaches all handlers; until then the buttons and the distance display do
 * nothing. Afterwards everything is driven by events: a hit on the wall leaves a mark, a hit on
 * the dummy shows its damage, and the buttons control the wall, the armour and the marks. The
 * panel asks for the distance itself on each frame through DistanceSource.
 */
using Korvanth.Vashmere.Effects;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Training;

/// <summary>
/// The place to test a weapon: a wall that shows its spray, and a dummy that shows the damage of each shot.
/// </summary>
public sealed class RecoilTestController : Component
{
    [Field]
    private RecoilTestInteractableScreen recoilTargetControlScreen = null!;

    [Field]
    private TextView[] dummyDamageScreenList = [];

    [Field]
    private RecoilTarget _recoilTarget = null!;

    [Field]
    private RecoilTestDummyHitController _dummyHitController = null!;

    [Field]
    private CharacterLodGroup _dummyBody = null!;

    [Field]
    private DummyCharacters _dummyCharacters = new();

    [Field]
    private RecoilDecalEmitter _emitter = null!;

    /// <summary>
    /// Starts at -1 so that the first change of weapon selects mark 0.
    /// </summary>
    private int _variant = -1;
    private WeaponId _lastWeaponId;

    protected override void OnStarted() => StartRoutine(SetUp());

    private IEnumerator SetUp()
    {
        // Hits and the distance depend on the local player, so nothing is connected before one
        // exists.
        while (!PlayerManager.HasInstance || PlayerManager.Instance.LocalPlayer == null)
            yield return null;
        // Only the first skin is used here, so the list needs at least one entry.
        _dummyBody.Init(_dummyCharacters.character, _dummyCharacters.skins[0]);
        _dummyBody.SetMaterial(
            PlayerAssets.LoadCharacterMaterial(
                _dummyCharacters.character,
                _dummyCharacters.skins[0],
                (int)Settings.VideoSettingsManager.Instance.ShaderDetail
            )
        );
        _dummyHitController.OnCharacterBipedSet(_dummyBody.GetRequireComponent<BipedMap>());
        _dummyHitController.CreateTrigger();
        _dummyHitController.DisableHitboxes();
        _dummyHitController.HitReceived += OnDummyHit;
        _recoilTarget.Init();
        // Hits are forwarded by a handler that looks up OnHitEvent each time, so it can be set
        // after Init.
        _recoilTarget.OnHitEvent = OnTargetHit;
        var screen = recoilTargetControlScreen;
        screen.StartStopButton.Setup(StartTarget, StopTarget);
        screen.ArmorSwitchButton.Setup(() => SetArmor(true), () => SetArmor(false));
        screen.ClearButton.Setup(Texts.Get("Training/RemoveMarkers"), RecoilDecalEmitter.Clear);
        // The distance counts only along Z, so stepping sideways does not change it. It is 0 while
        // there is no living player.
        screen.DistanceSource = GetDistance;
    }

    private void StartTarget()
    {
        // A movement that is still running is replaced, and the new one starts from the present
        // position of the wall.
        _recoilTarget.MoveTo();
        recoilTargetControlScreen.StartStopButton.Advance();
    }

    private void StopTarget()
    {
        _recoilTarget.Stop();
        recoilTargetControlScreen.StartStopButton.Advance();
    }

    private void SetArmor(bool isEnabled)
    {
        _dummyHitController.IsArmorEnabled = isEnabled;
        recoilTargetControlScreen.ArmorSwitchButton.Advance();
    }

    /// <summary>Returns the distance along the lane in metres.</summary>
    private float GetDistance() =>
        PlayerManager.Instance.LocalPlayer.IfAlive() is { } player
            ? MathF.Abs(_recoilTarget.Transform.Position.Z - player.Transform.Position.Z)
            : 0;

    private void OnTargetHit(RayHit hit)
    {
        // The weapon is the one in hand when the hit arrives, so the player must exist and hold
        // one.
        var weapon = PlayerManager.Instance.LocalPlayer!.Weaponry.CurrentWeapon!.WeaponId;
        // Each weapon has its own colour, so that players can compare two sprays.
        if (weapon != _lastWeaponId)
            _variant = (_variant + 1) % _emitter.VariantCount;
        // Only the last weapon is remembered. With three marks, the weapons A, B, A get marks 0, 1
        // and 2, and the next change returns to 0.
        _lastWeaponId = weapon;
        _emitter.EmitDecal(hit, _variant);
        SurfaceImpactsEmitter.Instance.EmitTargetImpact(weapon, hit.Point, hit.Normal);
    }

    private void OnDummyHit(NetworkMessage shot)
    {
        // The value covers the whole shot message. All screens show the same number, which stays
        // until the next hit.
        var damage = _dummyHitController.GetDamage(shot).ToString();
        foreach (var screen in dummyDamageScreenList)
            screen.SetText(damage);
    }
}

/// <summary>The panel of the recoil wall.</summary>
public sealed class RecoilTestInteractableScreen : Component
{
    [Field]
    private ClickScreenButton clearButton = null!;

    [Field]
    private SwitchButton startStopButton = null!;

    [Field]
    private SwitchButton armorSwitchButton = null!;

    [Field]
    private Label _distanceText = null!;

    /// <summary>
    /// A distance is never negative, so -1 makes sure that the first value is shown.
    /// </summary>
    private int _shownDecimetres = -1;

    public ClickScreenButton ClearButton => clearButton;
    public SwitchButton StartStopButton => startStopButton;
    public SwitchButton ArmorSwitchButton => armorSwitchButton;
    public Func<float>? DistanceSource { get; set; }

    protected override void OnFrame()
    {
        // The comparison in whole decimetres avoids setting the text on every frame. A distance of
        // 12.37 becomes 123 and is shown as 12.3 m, cut off rather than rounded.
        if (DistanceSource == null || (int)(DistanceSource() * 10) is var now && now == _shownDecimetres)
            return;
        _shownDecimetres = now;
        _distanceText.Text = $"{now / 10}.{now % 10} m";
    }
}
