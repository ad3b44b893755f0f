using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>A button that shows something while it or its key is held.</summary>
public abstract class HoldButton : GameButton
{
    private bool _isKeyHeld;

    protected abstract GameKey Key { get; }

    protected override void OnFrame()
    {
        if (Keys.Down(Key))
        {
            _isKeyHeld = true;
            Down?.Invoke();
        }
        // When the player begins to write, the text gets all keys, also the end of this one.
        else if (_isKeyHeld && Keys.IsLetGo(Key))
        {
            _isKeyHeld = false;
            Up?.Invoke();
        }
    }
}
