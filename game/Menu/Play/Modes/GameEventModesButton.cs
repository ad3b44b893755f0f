using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>Expands and collapses the list of event modes.</summary>
public sealed class GameEventModesButton : View
{
    private static readonly int _openTrigger = Animator.Hash("open");
    private static readonly int _closeTrigger = Animator.Hash("close");

    [Field]
    private Button _button = null!;

    [Field]
    private Animator _animator = null!;

    private bool _openNext = true;

    protected override void OnCreated() => _button.Clicked += Toggle;

    /// <summary>Shows the list, if it is collapsed.</summary>
    public void Expand()
    {
        if (_openNext)
            Toggle();
    }

    private void Toggle()
    {
        _animator.SetTrigger(_openNext ? _openTrigger : _closeTrigger);
        _openNext = !_openNext;
    }
}
