/*
 * Checks which sight is shown, how wide the crosshair opens and how far the camera zooms. Take
 * hands a weapon to the player and lets time pass until it can be used, Aim presses the aim key
 * for one frame, and Shown updates the view and returns the names of the visible sights. A test
 * that reads the arms of the crosshair after a change calls Shown first, because that is where the
 * view is updated.
 */
using Korvanth.Vashmere.Cameras;
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Tests.Players;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Weapons;

/// <summary>What a player sees while aiming, on a flat yard with a camera of 60 degrees.</summary>
public sealed class SightTests : IDisposable
{
    private readonly Yard _yard = new(60, null, WeaponId.AKR, WeaponId.M40, WeaponId.M16);
    private readonly Camera _eye = new SceneObject("Eye") { Tag = "MainCamera" }.AddComponent<Camera>();
    private readonly AimView _view;
    private readonly Crosshair _crosshair;

    public SightTests()
    {
        _yard.Player.AttachMainCamera(_eye);
        _yard.Player.SwitchToFps();
        _yard.Player.Occlusion.SetVisible(true);
        _eye.AddComponent<CameraScopeZoomer>().SetPlayer(_yard.Player);
        _view = EngineObject.Clone(Assets.Load<AimView>("Match/AimView")!, new SceneObject("Canvas", typeof(Canvas)).Transform);
        // Inactive objects are included, so the crosshair is found even if the view starts with it
        // hidden.
        _crosshair = _view.GetComponentInChildren<Crosshair>(inactive: true)!;
        _view.ApplyCrosshairSettings(new CrosshairSettings());
    }

    public void Dispose() => _yard.Dispose();

    /// <summary>
    /// The wait of 1.6 s lets the new weapon become the current one; the cast then throws if that
    /// is not a gun.
    /// </summary>
    private GunController Take(WeaponId id)
    {
        _yard.Player.Weaponry.AddWeapon(WeaponManager.Instance.CreateWeapon(id, 1, InventoryId.None));
        _yard.Go(1.6f);
        return (GunController)_yard.Player.Weaponry.CurrentWeapon!;
    }

    /// <summary>
    /// A press switches aiming on and the next press switches it off again, so the tests call this
    /// in pairs. The key is released after one frame so that the following call counts as a new
    /// press.
    /// </summary>
    private void Aim()
    {
        _yard.Keys.Aim = true;
        _yard.Frame();
        _yard.Keys.Aim = false;
    }

    /// <summary>The names of the visible sights.</summary>
    private string Shown()
    {
        // The update has to come first, since the alpha values are read right after it. The group
        // on the view itself is left out because it is not a sight, and the result is an empty
        // string if no sight is visible.
        _view.UpdateView(_yard.Player);
        var groups = _view.GetComponentsInChildren<CanvasGroup>(inactive: true).Where(group => group.SceneObject != _view.SceneObject);
        return string.Join(' ', groups.Where(group => group.Alpha > 0).Select(group => group.Name));
    }

    [Fact]
    public void The_crosshair_shows_the_spread()
    {
        var gun = Take(WeaponId.AKR);
        _yard.Keys.MoveY = 1;
        _yard.Go(0.5f);
        Assert.Equal("Hip", Shown());
        // Converts the accuracy angle to a distance on the screen. Half of the 60 degree view is
        // 30 degrees, which corresponds to 540 units from the centre, so an angle of 5 degrees
        // gives about 82.
        var spread = MathF.Tan(gun.CreateAccuracyData().AccuracyAngle * Maths.DegToRad) / MathF.Tan(30 * Maths.DegToRad) * 540;
        Assert.InRange(spread, 60, 100);
        // The arms are moved in the crosshair's own units, so its scale has to be multiplied in
        // before the comparison.
        Assert.All(_crosshair.Arms, arm => Assert.Equal(spread, arm.AnchoredPosition.Y * _crosshair.Transform.LocalScale.Y, 0.5f));

        _view.ApplyCrosshairSettings(new CrosshairSettings { IsDynamic = false });
        // Called for its update of the view; the returned names are not needed.
        Shown();
        Assert.All(_crosshair.Arms, arm => Assert.Equal(0, arm.AnchoredPosition.Y));
    }

    [Fact]
    public void The_crosshair_uses_the_settings_but_no_invalid_colour()
    {
        var arm = _crosshair.Arms[0];
        Assert.Equal((new Vector2(10, 27), -0.1f), (arm.SizeDelta, arm.Pivot.Y));
        Assert.Equal("#3B9110FF", arm.GetComponent<Graphic>()!.Color.ToString());
        // In the short colour form each digit counts twice, so #f008 becomes FF000088. The tiny
        // point size must hide exactly one graphic.
        _crosshair.ApplySettings(new CrosshairSettings { PointSize = 0.01f, HexCode = "#f008" });
        Assert.Equal("#FF000088", arm.GetComponent<Graphic>()!.Color.ToString());
        Assert.Single(_crosshair.GetComponentsInChildren<Graphic>(inactive: true), graphic => !graphic.SceneObject.ActiveSelf);

        // The message is announced before the call that logs it. A colour that cannot be parsed
        // leaves the previous one in place, while the other settings are still applied.
        _yard.Expect("Can't parse greenish");
        _crosshair.ApplySettings(new CrosshairSettings { LineEnabled = false, HexCode = "greenish" });
        Assert.Equal("#FF000088", arm.GetComponent<Graphic>()!.Color.ToString());
        Assert.All(_crosshair.Arms, hidden => Assert.False(hidden.SceneObject.ActiveSelf));
    }

    [Fact]
    public void A_scope_zooms_in_quickly_and_out_at_once()
    {
        Take(WeaponId.M40);
        Aim();
        // One frame covers a third of the 40 degrees between 60 and 20, which gives about 46.67.
        Assert.Equal(60 - 40 / 3f, _eye.FieldOfView, 0.01f);
        _yard.Go(0.4f);
        Assert.Equal("Scope", Shown());
        Assert.Equal(20, _eye.FieldOfView, 0.02f);
        Aim();
        // The way back takes a single frame. The M40 has no sight for shots from the hip, hence
        // the empty string.
        Assert.Equal((60, ""), (_eye.FieldOfView, Shown()));
    }

    [Fact]
    public void A_red_dot_sight_replaces_the_crosshair()
    {
        var gun = Take(WeaponId.M16);
        Assert.Equal("Hip", Shown());
        Aim();
        // The dot is already visible after the first frame, before the gun reaches its aiming
        // state, so the sight does not wait for the zoom.
        Assert.Equal("Dot", Shown());
        _yard.Until(() => gun.Aim.curState == AimState.Aiming);
        Assert.InRange(_eye.FieldOfView, 20, 26);
        Aim();
        _yard.Until(() => gun.Aim.curState == AimState.NotAiming);
        Assert.Equal("Hip", Shown());
    }
}
