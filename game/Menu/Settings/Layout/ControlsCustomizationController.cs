/*
 * Loads the real controls of a match into a container, disables their functions and wraps each
 * movable one in a ControlsCustomization. Build starts the loading; TakeControls and TakeButtons
 * then strip the loaded parts with LeaveOnly and apply the saved layout through Wrap. Selecting a
 * wrapper attaches the size and opacity fields to it, and each edit changes the control itself and
 * marks a change. ApplyInternal reads the layout back from the controls and saves it. Teardown
 * must run before another Build, because it destroys the container and clears what refers to it.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.Radar;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Settings;

/// <summary>
/// Lets the player move, resize and fade the controls of a match. It shows the real controls with their functions disabled. They keep their
/// parents, so that the stored positions are also right in a match.
/// </summary>
public sealed class ControlsCustomizationController : SettingsPopupController<ControlsCustomizationController>
{
    /// <summary>The default height of the line between the zones for moving and firing.</summary>
    private const float StandardZone = 0.6f;

    [Field]
    private Button _applyButton = null!;

    [Field]
    private CloseButton _closeButton = null!;

    [Field]
    private Button _resetButton = null!;

    [Field]
    private ControlsCustomizationField _sizeCustomizationField = null!;

    [Field]
    private ControlsCustomizationField _colorCustomizationField = null!;

    [Field]
    private ZoneEditor _zoneEditor = null!;

    /// <summary>The area behind the controls. A click on it deselects the selected control.</summary>
    [Field]
    private Button _background = null!;

    /// <summary>A frame around the selected control.</summary>
    [Field]
    private CanvasRect _frame = null!;

    /// <summary>
    /// Holds the wrappers of both kinds of buttons. Saved entries are matched to them by name.
    /// </summary>
    private readonly List<ControlsCustomization> _buttons = [];
    private ControlsSettings _settings = null!;
    /// <summary>
    /// The layout that Build starts from. Null means that the controls stay where the loaded parts
    /// have them.
    /// </summary>
    private ControlsCustomSettings? _custom;
    /// <summary>
    /// Parent of the loaded controls. It is set from Build until Teardown, and Build throws if it
    /// is still there.
    /// </summary>
    private SceneObject? _container;
    /// <summary>
    /// Null without a touch screen, and until the controls have loaded.
    /// </summary>
    private ControlsCustomization? _joystick;
    private ControlsCustomization _ammoView = null!;
    private ControlsCustomization _weaponInfoView = null!;
    private ControlsCustomization _grenadeInfoView = null!;
    private ControlsCustomization? _selected;

    public override void Initialize()
    {
        base.Initialize();
        _applyButton.Clicked += Apply;
        _closeButton.ClickAction = CloseIfAllowed;
        _resetButton.Clicked += Reset;
        _background.Clicked += Deselect;
        ChangesStateChanged = hasChanges => _applyButton.Interactable = hasChanges;
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        _settings = ControlsSettingsManager.Instance.Settings;
        // Must be set before Build, because the wrappers read their saved elements from it once
        // loading is done.
        _custom = _settings.CustomSettings;
        Build();
    }

    protected override void OnClose()
    {
        Teardown();
        _custom = null;
    }

    /// <summary>
    /// Rebuilds without a saved layout, so that the controls return to their loaded places. The
    /// stored settings change only on Apply, which then finds no earlier layout to keep values
    /// from.
    /// </summary>
    public override void Reset()
    {
        Teardown();
        _custom = null;
        Build();
        MarkChanged();
    }

    private void Build()
    {
        if (_container != null)
            throw new InvalidOperationException("Already created!");
        _container = new SceneObject("Container");
        _container.Transform.SetParent(Transform, keepWorld: false);
        var place = (CanvasRect)_container.Transform;
        (place.AnchorMin, place.AnchorMax) = (Vector2.Zero, Vector2.One);
        (place.AnchoredPosition, place.SizeDelta) = (Vector2.Zero, Vector2.Zero);
        // Only the background picture is behind the controls.
        place.SiblingIndex = 1;
        _ = AsyncDialogs.AsyncComplete(LoadControls(_container));
    }

    /// <summary>
    /// Gets its container as an argument, because the screen may be closed or reset during a load
    /// and _container may by then be another one. Each part is taken only if this container still
    /// exists.
    /// </summary>
    private IEnumerator LoadControls(SceneObject container)
    {
        yield return PrefabLoader.Instance.Load<PlayerControls>(PlayerControls.Scene);
        if (container != null)
            TakeControls(PrefabLoader.Instance.Take<PlayerControls>(container.Transform, active: true));
        yield return PrefabLoader.Instance.Load<GameButtons>(nameof(GameButtons));
        if (container != null)
            TakeButtons(PrefabLoader.Instance.Take<GameButtons>(container.Transform, active: true));
    }

    private void TakeControls(PlayerControls controls)
    {
        var hud = controls.GetComponent<HUDView>()!;
        var (deagle, grenade) = (WeaponResources.LoadParameters(WeaponId.Deagle), WeaponResources.LoadParameters(WeaponId.GrenadeHE));
        var ammo = hud.WeaponInfoView.AmmoView;
        // Fills the views with sample values, a full magazine and the whole reserve, so that they
        // look as they do in use.
        ammo.SetMagazineAmmo(((GunParameters)deagle).Ammunition.MagazineCapacity);
        ammo.SetReserveAmmo(((GunParameters)deagle).Ammunition.Capacity);
        ammo.SetMagazineCritical(false);
        hud.WeaponInfoView.GetComponent<WeaponSlotView>()!.Show(deagle, slot: 2, isInHand: true);
        hud.GrenadeInfoView.GetComponent<WeaponSlotView>()!.Show(grenade, slot: 5, isInHand: false);
        // Leaves out buttons that the current settings don't use. ApplyInternal keeps their saved
        // entries, so the places are not lost.
        var buttons = Device.HasTouch ? controls.GetComponentsInChildren<InteractableButton>(inactive: true).Where(IsUsed).ToArray() : [];
        var stick = hud.FloatingJoystick;
        CanvasRect[] single = [ammo.CanvasRect, hud.WeaponInfoView.CanvasRect, hud.GrenadeInfoView.CanvasRect];
        // Runs before the controls are wrapped, because it searches all components below the part
        // and could disable the new wrappers as well.
        LeaveOnly(
            [.. single, .. buttons.Select(button => button.CanvasRect), .. Device.HasTouch ? [stick.joystickCurcleRect] : (CanvasRect[])[]],
            controls
        );

        _ammoView = Wrap(ammo.CanvasRect, ControlElementType.AmmoView, _custom?.AmmoView);
        _weaponInfoView = Wrap(hud.WeaponInfoView.CanvasRect, ControlElementType.WeaponInfoView, _custom?.WeaponInfoView);
        _grenadeInfoView = Wrap(hud.GrenadeInfoView.CanvasRect, ControlElementType.GrenadeInfoView, _custom?.GrenadeInfoView);
        // In a match, the list of weapons places the grenade above the weapon.
        if (_weaponInfoView.IsStandard && _grenadeInfoView.IsStandard)
            hud.GrenadeInfoView.CanvasRect.AnchoredPosition += new Vector2(0, hud.WeaponInfoView.CanvasRect.Rect.Height + 6);
        foreach (var button in buttons)
            WrapButton(button.CanvasRect, ControlElementType.InteractableButton);

        // The zone line matters only on a touch screen and when firing is not limited to the
        // button. It is switched off here before the early returns.
        var hasZone = Device.HasTouch && _settings.ShootingMode != ShootingMode.ButtonOnly;
        _zoneEditor.SetZoneEnabled(hasZone);
        if (!Device.HasTouch)
            return;
        // Wrapped before the zone handler is attached, because moving the line has to push the
        // joystick down.
        _joystick = Wrap(stick.joystickCurcleRect, ControlElementType.Joystick, _custom?.Joystick);
        if (!hasZone)
            return;
        // Without a saved layout, the line starts at the top of the loaded trigger area. The value
        // is set before the handler below, so that it does not mark a change.
        _zoneEditor.SetValue(_custom == null ? stick.touchTriggerArea.AnchorMax.Y : ControlsSettingsManager.ClampZone(_custom.FireZone));
        // Moving the line can move the joystick, but OnZoneChanged does not move the frame, so a
        // press on the line first clears the selection.
        _zoneEditor.Control.Pressed = Deselect;
        _zoneEditor.ValueChanged = OnZoneChanged;

        // The jump button is unused if jumping is done by a double tap, and the shoot button if
        // firing works only by zone. Every other button counts as used.
        bool IsUsed(InteractableButton button) =>
            button == hud.JumpButton
                ? !_settings.JumpByDoubleTap
                : button != hud.ShootButton || _settings.ShootingMode != ShootingMode.ZoneOnly;
    }

    private void TakeButtons(GameButtons buttons)
    {
        var all = buttons.GetComponentsInChildren<GameButton>(inactive: true);
        LeaveOnly([.. all.Select(button => button.CanvasRect)], buttons);
        foreach (var button in all)
        {
            if (button is RadarButton radar)
                radar.ShowSample();
            WrapButton(button.CanvasRect, ControlElementType.GameButton);
        }
    }

    /// <summary>Disables the functions of a part of the match, and hides everything that the player can't move.</summary>
    private static void LeaveOnly(HashSet<Transform> pieces, Component part)
    {
        // Covers inactive objects too. Groups become opaque, so that a faded one can't hide a
        // control, while animators and scripts from the assembly of PlayerControls stop, except
        // NarrowScreen. Other components, such as those of the engine, keep working.
        foreach (var component in part.GetComponentsInChildren<Component>(inactive: true))
            if (component is CanvasGroup group)
                group.Alpha = 1;
            else if (
                component is Animator
                || component is not NarrowScreen && component.GetType().Assembly == typeof(PlayerControls).Assembly
            )
                component.Enabled = false;
        Prune(part.Transform);

        // Tells whether the branch holds a movable piece, and deactivates it if not. Parents of a
        // piece stay active, since the piece would vanish with them, but lose their own graphics.
        bool Prune(Transform place)
        {
            // Stops at a piece without visiting its children, so its inner parts keep their state.
            if (pieces.Contains(place))
            {
                place.SceneObject.SetActive(true);
                return true;
            }
            var holdsPiece = false;
            // The operator |= evaluates its right side even when the flag is already true. A
            // short-circuit form would skip the children after the first piece and leave them
            // visible.
            for (var i = 0; i < place.ChildCount; i++)
                holdsPiece |= Prune(place.GetChild(i));
            foreach (var graphic in place.GetComponents<Graphic>())
                graphic.Enabled = false;
            place.SceneObject.SetActive(holdsPiece);
            return holdsPiece;
        }
    }

    /// <summary>
    /// A button without a saved entry of its name gets null and keeps its loaded place.
    /// </summary>
    private void WrapButton(CanvasRect button, ControlElementType type) =>
        _buttons.Add(
            Wrap(button, type, _custom == null ? null : Array.Find(_custom.Buttons, placed => placed.Name == button.Name)?.Element)
        );

    private ControlsCustomization Wrap(CanvasRect control, ControlElementType type, Element? saved)
    {
        var wrapper = control.AddComponent<ControlsCustomization>();
        wrapper.ElementType = type;
        (wrapper.Selected, wrapper.Moved) = (Select, OnElementMoved);
        (wrapper.ClampX, wrapper.ClampY) = (ClampX, ClampY);
        // Also false for null. A standard element is skipped, so the control keeps its loaded
        // place; otherwise SetAlpha clears IsStandard, and the element is saved as changed again
        // next time.
        if (saved is { IsEmpty: false, IsStandard: false })
        {
            ControlsSettingsManager.ApplyElement(control, saved);
            wrapper.SetAlpha(saved.Alpha);
        }
        return wrapper;
    }

    private void Teardown()
    {
        // Comes first, because the fields are attached to a control that is about to be destroyed.
        Deselect();
        _zoneEditor.ValueChanged = null;
        // Otherwise the next Apply would also read wrappers of destroyed controls.
        _buttons.Clear();
        _joystick = null;
        Destroy(_container);
        _container = null;
    }

    /// <summary>Limits the horizontal position. The joystick has to stay in the left half, because it is used with the left hand.</summary>
    private static float ClampX(ControlsCustomization control, float x) =>
        Math.Clamp(x, 0, control.ElementType == ControlElementType.Joystick ? Screen.Width / 2f : Screen.Width);

    /// <summary>
    /// The joystick must stay below the zone line if there is one. With a line at 0.6 and a screen
    /// 1000 pixels high, its centre can reach 600, while other controls can reach 1000.
    /// </summary>
    private float ClampY(ControlsCustomization control, float y) =>
        Math.Clamp(
            y,
            0,
            control.ElementType == ControlElementType.Joystick && _zoneEditor.IsEnabled ? _zoneEditor.Value * Screen.Height : Screen.Height
        );

    private void Select(ControlsCustomization control)
    {
        Deselect();
        _selected = control;
        _frame.SceneObject.SetActive(true);
        // The ammo view and the game buttons have no size range, and SizesOf would throw for them,
        // so they get the opacity field alone.
        if (control.ElementType is not (ControlElementType.AmmoView or ControlElementType.GameButton))
        {
            var (min, max) = SizesOf(control.ElementType);
            _sizeCustomizationField.AttachTo(control.CanvasRect);
            // Turns the width into a share of the range: for a range of 100 to 300, a width of 150
            // gives 0.25. OnSizeChanged does the reverse.
            _sizeCustomizationField.SetValue((control.CanvasRect.Rect.Width - min) / (max - min));
            _sizeCustomizationField.ValueChanged = OnSizeChanged;
        }
        _colorCustomizationField.AttachTo(control.CanvasRect);
        _colorCustomizationField.SetValue(control.Alpha);
        _colorCustomizationField.ValueChanged = OnAlphaChanged;
        PlaceFields();
    }

    private void Deselect()
    {
        _selected = null;
        _frame.SceneObject.SetActive(false);
        _sizeCustomizationField.Detach();
        _colorCustomizationField.Detach();
    }

    /// <summary>
    /// Needs a selected control. Has to run after each move or resize, because the frame and the
    /// fields do not follow by themselves.
    /// </summary>
    private void PlaceFields()
    {
        _sizeCustomizationField.UpdatePosition();
        _colorCustomizationField.UpdatePosition();
        // Corners 0 and 2 are opposite, so they give the centre and size in the space of the
        // frame's parent: (10, 20) and (50, 40) give centre (30, 30) and size (40, 20).
        var corners = Array.ConvertAll(_selected!.CanvasRect.WorldCorners, _frame.Parent!.InverseTransformPoint);
        _frame.LocalPosition = (corners[0] + corners[2]) / 2;
        _frame.SizeDelta = new(corners[2].X - corners[0].X, corners[2].Y - corners[0].Y);
    }

    private void OnSizeChanged(float value)
    {
        var (min, max) = SizesOf(_selected!.ElementType);
        var (rect, width) = (_selected.CanvasRect, min + value * (max - min));
        // Keeps the proportions, and must be computed before the width is set, because it reads
        // the old size. A control of 200 by 100 that becomes 150 wide gets a height of 75.
        var height = width * rect.Rect.Height / rect.Rect.Width;
        rect.SetWidth(width);
        rect.SetHeight(height);
        // The size is set on the rectangle, past the wrapper, so the change has to be noted here.
        // SetAlpha and dragging do that themselves.
        _selected.IsStandard = false;
        // The ammo view can't be resized on its own and takes the width of the weapon view. It is
        // marked as changed too, or its new width would be ignored on loading.
        if (_selected.ElementType == ControlElementType.WeaponInfoView)
        {
            _ammoView.CanvasRect.SetWidth(width);
            _ammoView.IsStandard = false;
        }
        PlaceFields();
        MarkChanged();
    }

    private void OnAlphaChanged(float value)
    {
        _selected!.SetAlpha(value);
        MarkChanged();
    }

    private void OnElementMoved(ControlsCustomization _)
    {
        // The press that began the drag has already selected the control, as PlaceFields requires.
        PlaceFields();
        MarkChanged();
    }

    /// <summary>Keeps the joystick below the line between the zones.</summary>
    private void OnZoneChanged(float _)
    {
        // Clamp reads the new height through ClampY. If the line drops from 0.6 to 0.5 on a screen
        // 1000 pixels high, a joystick at 580 moves to 500.
        if (_joystick != null)
            _joystick.Clamp();
        MarkChanged();
    }

    private static (float Min, float Max) SizesOf(ControlElementType controlType) =>
        controlType switch
        {
            ControlElementType.InteractableButton => (ControlsSettings.InteractableButtonMin, ControlsSettings.InteractableButtonMax),
            ControlElementType.WeaponInfoView => (ControlsSettings.WeaponInfoViewMin, ControlsSettings.WeaponInfoViewMax),
            ControlElementType.GrenadeInfoView => (ControlsSettings.GrenadeInfoViewMin, ControlsSettings.GrenadeInfoViewMax),
            ControlElementType.Joystick => (ControlsSettings.JoystickMin, ControlsSettings.JoystickMax),
            _ => throw new ArgumentOutOfRangeException(nameof(controlType), controlType, null),
        };

    protected override IEnumerator ApplyInternal()
    {
        // Supplies the values of whatever is not shown now: the joystick without touch, the height
        // of a disabled zone and unused buttons. After Reset it is null, so the zone falls back to
        // StandardZone and the rest is left out.
        var before = _custom;
        _custom = new ControlsCustomSettings
        {
            // If the zone is turned off, keep the old height for later.
            FireZone = _zoneEditor.IsEnabled ? ControlsSettingsManager.ClampZone(_zoneEditor.Value) : before?.FireZone ?? StandardZone,
            Joystick = _joystick == null ? before?.Joystick : ElementOf(_joystick),
            AmmoView = ElementOf(_ammoView),
            WeaponInfoView = ElementOf(_weaponInfoView),
            GrenadeInfoView = ElementOf(_grenadeInfoView),
            Buttons =
            [
                .. _buttons.Select(button => new ButtonElement { Name = button.Name, Element = ElementOf(button) }),
                .. before?.Buttons.Where(old => !_buttons.Exists(button => button.Name == old.Name)) ?? [],
            ],
        };
        _settings.CustomSettings = _custom;
        Deselect();
        yield return ControlsSettingsManager.Instance.Save(_settings);
    }

    private static Element ElementOf(ControlsCustomization control)
    {
        // The position is relative to the parent, so the parent's size is stored with it. Of the
        // control's own size, only the width is kept.
        var (place, room) = (control.Transform.LocalPosition, ((CanvasRect)control.Transform.Parent!).Rect);
        return new()
        {
            PosX = place.X,
            PosY = place.Y,
            SizeX = control.CanvasRect.Rect.Width,
            Alpha = control.Alpha,
            RoomX = room.Width,
            RoomY = room.Height,
            IsStandard = control.IsStandard,
        };
    }
}
