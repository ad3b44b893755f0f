using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>A button that shows something while it or its key is held.</summary>
public abstract class HoldButton : GameButton
{
    private bool _isKeyHeld;

    protected abstract GameKey Key { get; }

    protected override void OnFrame()
    {
        // Nobody hears the end of the key if the player begins to write meanwhile.
        if (Keys.Held(Key) == _isKeyHeld)
            return;
        _isKeyHeld = !_isKeyHeld;
        (_isKeyHeld ? Down : Up)?.Invoke();
    }
}
