/*
 * Passes the player in view to a list of components, which draw the parts of the display.
 * OnCreated fills the list, SetPlayer hands a new player or null to each component, and OnFrame
 * updates them in list order while there is a player. Setup connects two touch areas to one shared
 * ItemSelectView, which shows either weapons or grenades. ApplySettings works on single components
 * directly and does not need a player.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>
/// The status of the player whom the camera shows. It updates its components in a fixed order and is hidden if there is no player.
/// </summary>
public sealed class HUDView : View
{
    /// <summary>Slots up to this one are on the weapon wheel, the others on the grenade wheel.</summary>
    private const int WheelSize = 4;

    [Field]
    public CanvasGroup LayerOpacityGroup = null!;

    [Field]
    public AimView AimView = null!;

    [Field]
    public HitMarkerView HitMarkerView = null!;

    [Field]
    public AimButton AimButton = null!;

    [Field]
    public ItemSelectView ItemSelectView = null!;

    [Field]
    public WeaponInfoView WeaponInfoView = null!;

    [Field]
    public GrenadeInfoView GrenadeInfoView = null!;

    [Field]
    public PlayerStatsView PlayerStatsView = null!;

    [Field]
    public HitIndicatorView HitIndicatorView = null!;

    [Field]
    public ProgressView ProgressView = null!;

    [Field]
    public ClingingButton ClingingButton = null!;

    [Field]
    public ShootButton ShootButton = null!;

    [Field]
    public ActionButton ActionButton = null!;

    [Field]
    public PickupButton PickupButton = null!;

    [Field]
    public DropButton DropButton = null!;

    [Field]
    public UntouchableView UntouchableView = null!;

    [Field]
    public FloatingJoystick FloatingJoystick = null!;

    [Field]
    public JumpButton JumpButton = null!;

    private readonly List<IHudComponent> _components = [];
    /// <summary>
    /// One buffer for both wheels, overwritten at each opening. Index i holds the weapon of slot
    /// firstSlot + i.
    /// </summary>
    private readonly WeaponController?[] _wheel = new WeaponController?[WheelSize];
    private PlayerController? _player;

    protected override void OnCreated()
    {
        IHudComponent[] first =
        [
            AimView,
            HitMarkerView,
            AimButton,
            WeaponInfoView,
            GrenadeInfoView,
            PlayerStatsView,
            HitIndicatorView,
            ProgressView,
            ShootButton,
            ActionButton,
            PickupButton,
            DropButton,
            UntouchableView,
            ClingingButton,
            FloatingJoystick,
            JumpButton,
        ];
        _components.AddRange(first);
        foreach (var component in first)
            component.Initialize();
        // Other components among the children follow, even inactive ones. Those in the fixed array
        // are skipped, or they would be initialized and updated twice.
        foreach (var piece in GetComponentsInChildren<IHudComponent>(inactive: true))
            if (!first.Contains(piece))
                AddComponent(piece);
    }

    /// <summary>Connects the selection wheels to the touch controls. Call this once.</summary>
    public void Setup(TouchController touch)
    {
        touch.WeaponSelectArea.Highlighted += ItemSelectView.Highlight;
        touch.WeaponSelectArea.Selected += _ => ItemSelectView.Hide();
        touch.WeaponSelectArea.Opened += () => OpenWheel(firstSlot: 1);
        // Highlight takes a position on the wheel, so slot numbers from 4 up are shifted: 5
        // becomes 1, while 3 stays 3.
        touch.GrenadeSelectArea.Highlighted += slot => ItemSelectView.Highlight(slot >= WheelSize ? slot - WheelSize : slot);
        touch.GrenadeSelectArea.Selected += _ => ItemSelectView.Hide();
        touch.GrenadeSelectArea.Opened += () => OpenWheel(firstSlot: WheelSize + 1);
    }

    /// <summary>
    /// Needs a player, so SetPlayer must have set one before an area opens. With firstSlot 5, the
    /// wheel gets slots 5 to 8.
    /// </summary>
    private void OpenWheel(int firstSlot)
    {
        for (var i = 0; i < WheelSize; i++)
            _wheel[i] = _player!.Weaponry.GetWeapon((byte)(firstSlot + i));
        ItemSelectView.Show();
        ItemSelectView.SetWeapons(_wheel);
    }

    /// <summary>Adds a component. It gets every frame, and the player after the next change.</summary>
    public void AddComponent(IHudComponent component)
    {
        // Do not call this from a component's SetPlayer or UpdateView: both run inside a loop over
        // this list, which throws once the list has changed.
        _components.Add(component);
        component.Initialize();
    }

    public void SetPlayer(PlayerController? player)
    {
        _player = player != null ? player : null;
        foreach (var component in _components)
            component.SetPlayer(_player);
        // Only the opacity changes here. Without a player, OnFrame returns early, so the
        // components keep their last content unseen.
        LayerOpacityGroup.Alpha = _player != null ? 1 : 0;
    }

    protected override void OnFrame()
    {
        if (_player == null)
            return;
        foreach (var component in _components)
            component.UpdateView(_player);
    }

    public void ApplySettings(ControlsSettings settings)
    {
        AimView.ApplyCrosshairSettings(settings.CrosshairSettings);
        AimButton.IsGrenadeSecondButtonEnabled = settings.IsGrenadeSecondButtonEnabled;
        // Without a custom layout the elements stay where they are; the crosshair and the grenade
        // button have been set by then in either case.
        if (settings.CustomSettings is not { } custom)
            return;
        WeaponInfoView.Place(custom.WeaponInfoView);
        GrenadeInfoView.Place(custom.GrenadeInfoView);
        // Only the width of the counter can be changed, not its height.
        var ammo = WeaponInfoView.AmmoView.CanvasRect;
        // Read before ApplyElement, because afterwards it could be the height from the settings
        // and there would be nothing to restore.
        var height = ammo.Rect.Height;
        ControlsSettingsManager.ApplyElement(ammo, custom.AmmoView);
        ammo.SetHeight(height);
    }
}
