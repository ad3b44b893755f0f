namespace Korvanth.Vashmere.Settings;

/// <summary>
/// Brings layouts of earlier versions up to date. As soon as the player had moved one control, they stored a place for all of them, but not
/// the size of the window in which it was measured.
/// </summary>
internal static class OldLayout
{
    /// <summary>The standard width of the current weapon and of its ammunition. The grenade was above the weapon.</summary>
    private const float WeaponWidth = 294,
        GrenadeWidth = 177,
        GrenadeFoot = 72;

    /// <summary>The area of the carried weapons began this far from the lower right corner.</summary>
    private static readonly Vector2 _weapons = new(30, 114);
    private static readonly Vector2 _smallestRoom = new(1920, 1080);

    /// <summary>The corners of the window, from the middle, and the controls' distances from them.</summary>
    private static readonly IReadOnlyDictionary<string, (Vector2 Corner, Vector2 Distance)> _buttons = new Dictionary<
        string,
        (Vector2, Vector2)
    >
    {
        ["Statistics"] = (new(0.5f, 0.5f), new(-162, -21)),
        ["Chat"] = (new(0.5f, 0.5f), new(-96, -21)),
        ["Pause"] = (new(0.5f, 0.5f), new(-30, -21)),
        ["Buy"] = (new(-0.5f, -0.5f), new(30, 114)),
        ["Radar"] = (new(-0.5f, 0.5f), new(30, -21)),
    };

    public static void Update(ControlsCustomSettings layout)
    {
        foreach (var button in layout.Buttons)
            if (IsOld(button.Element) && _buttons.TryGetValue(button.Name, out var standard))
                button.Element!.IsStandard = IsAt(button.Element, standard.Corner, standard.Distance);
        if (IsOld(layout.AmmoView) && IsNear(layout.AmmoView!.SizeX, WeaponWidth))
            layout.AmmoView.IsStandard = IsAt(layout.AmmoView, new(0.5f, -0.5f), new(-30, 30));
        UpdateWeapon(layout.WeaponInfoView, WeaponWidth, foot: 0);
        UpdateWeapon(layout.GrenadeInfoView, GrenadeWidth, GrenadeFoot);
    }

    private static bool IsOld(Element? element) => element is { IsEmpty: false, IsStandard: false, RoomX: 0 };

    private static void UpdateWeapon(Element? element, float width, float foot)
    {
        if (!IsOld(element))
            return;
        element!.IsStandard = IsOpaque(element) && IsNear(element.PosX, 0) && IsNear(element.PosY, foot) && IsNear(element.SizeX, width);
        // The place was measured from the corner of the weapons' area, and is now measured from the middle.
        var room = _smallestRoom - _weapons - new Vector2(_weapons.X);
        (element.RoomX, element.RoomY) = (room.X, room.Y);
        element.PosX += room.X / 2;
        element.PosY -= room.Y / 2;
    }

    /// <summary>Returns whether there is a shape of the window in which this is the standard place.</summary>
    private static bool IsAt(Element element, Vector2 corner, Vector2 distance)
    {
        var room = (new Vector2(element.PosX, element.PosY) - distance) / corner;
        return IsOpaque(element)
            && (
                IsNear(room.X, _smallestRoom.X) && room.Y > _smallestRoom.Y - 1
                || IsNear(room.Y, _smallestRoom.Y) && room.X > _smallestRoom.X - 1
            );
    }

    private static bool IsOpaque(Element element) => element.Alpha > 0.99f;

    private static bool IsNear(float a, float b) => MathF.Abs(a - b) < 1;
}
