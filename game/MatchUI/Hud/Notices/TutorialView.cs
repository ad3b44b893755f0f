using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Explains the keys. Shown once on each device, before the first match.</summary>
public sealed class TutorialView : View
{
    [Field]
    private Button _closeButton = null!;

    protected override void OnCreated()
    {
        _closeButton.Clicked += Close;
        _closeButton.SceneObject.SetActive(true);
        Transform.SetLast();
        // This releases the mouse, so that the player can click the button.
        Dialogs.SetOpen(this, true);
    }

    protected override void OnDestroyed() => Dialogs.SetOpen(this, false);

    protected override void OnFrame()
    {
        if (!Dialogs.IsTop(this))
            return;
        foreach (var key in (ReadOnlySpan<Key>)[Key.Escape, Key.Enter, Key.Space])
            if (Input.KeyUp(key))
            {
                Input.Use(key);
                Close();
                return;
            }
    }

    private void Close() => Destroy(SceneObject);
}
