namespace Korvanth.Vashmere.Game.UI.Weaponary;

/// <summary>Opens the buy screen; so does its key, as long as it is held.</summary>
public sealed class WeaponBuyButton : GameButton, IPointerClick
{
    public Action? Clicked { get; set; }

    public void OnPointerClick(PointerEvent e) => Clicked?.Invoke();

    protected override void OnFrame()
    {
        if (Input.KeyHeld(Key.B) || Input.KeyDown(Key.B))
            Clicked?.Invoke();
    }
}
