using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>Shows whether one player has accepted the match.</summary>
public sealed class RankedConfirmVote : View
{
    private static readonly int _confirmedTrigger = Animator.Hash("Confirmed");
    private static readonly int _confirmTrigger = Animator.Hash("Confirm");
    private static readonly int _defaultTrigger = Animator.Hash("Default");

    [Field]
    private Color _defaultColor;

    [Field]
    private Color _confirmedColor;

    [Field]
    private Graphic _image = null!;

    [Field]
    private Animator _animator = null!;

    public bool IsConfirmed { get; private set; }

    /// <param name="instant">Skips the animation, and sets the state even if it has not changed.</param>
    public void SetConfirmed(bool confirmed, bool instant)
    {
        if (!instant && IsConfirmed == confirmed)
            return;
        _animator.SetTrigger(
            !confirmed ? _defaultTrigger
            : instant ? _confirmedTrigger
            : _confirmTrigger
        );
        _image.Color = confirmed ? _confirmedColor : _defaultColor;
        IsConfirmed = confirmed;
    }
}
