/*
 * Wraps a ButtonEx and passes its clicks on only while no action is running. The code that handles
 * Clicked must call SetInProgress(true) when its work starts and SetInProgress(false) when it
 * ends, also after a failure; the state isn't reset here by itself.
 */
namespace Korvanth.Vashmere.UI;

/// <summary>A button that shows a spinner instead of its text while its action runs. Clicks are ignored meanwhile.</summary>
public sealed class ButtonWithProgress : Component
{
    [Field]
    private ButtonEx _button = null!;

    [Field]
    private Graphic? _progressIndicator;

    private bool _inProgress;

    public Action? Clicked { get; set; }

    public bool Interactable
    {
        get => _button.Interactable;
        set => _button.Interactable = value;
    }

    protected override void OnCreated()
    {
        _button.Clicked += OnClick;
        SetInProgress(false);
    }

    private void OnClick()
    {
        if (!_inProgress)
            Clicked?.Invoke();
    }

    public void SetInProgress(bool value)
    {
        _inProgress = value;
        if (_progressIndicator != null)
            _progressIndicator.SceneObject.SetActive(value);
        // Label and indicator are switched in opposite directions, so they don't show together.
        if (_button.Label != null)
            _button.Label.SceneObject.SetActive(!value);
    }
}
