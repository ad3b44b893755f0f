/*
 * Offers a dropped weapon with its picture and fades out when none is left. UpdateView drives it
 * through three states: off, on, and hiding, in which IsEnabled stays true until the deadline
 * passes. SetAvailable switches it on or off and ends hiding, so an old deadline can't switch off
 * a new offer.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Controls;

/// <summary>Picks up the weapon that the player looks at or that is nearest.</summary>
public sealed class PickupButton : InteractableButton, IHudComponent
{
    /// <summary>How long it takes to fade out, in seconds.</summary>
    private const float HideDuration = 0.3f;

    private static readonly int _activate = Animator.Hash("Activate");
    private static readonly int _deactivate = Animator.Hash("Deactivate");
    private static readonly int _fadeType = Animator.Hash("FadeType");

    [Field]
    private Image _iconImage = null!;

    /// <summary>The opacity of the picture by the time since it appeared, in seconds.</summary>
    [Field]
    private Curve _fadeInCurve = Curve.One;

    private Animator _animator = null!;
    private bool _isHiding;
    private float _hideAt;
    private float _iconChangedAt;

    private enum FadeType
    {
        Near = 1,
        Marked = 2,
    }

    public void Initialize() => _animator = this.GetRequireComponent<Animator>();

    public void SetPlayer(PlayerController? player) => SetAvailable(false);

    public void UpdateView(PlayerController player)
    {
        // A drop found during the fade waits for this: once the deadline switches the button off,
        // the check below can switch it on again in the same call.
        if (_isHiding && Time.Now > _hideAt)
            SetAvailable(false);
        if (!player.IsMine)
            return;
        _iconImage.Color = _iconImage.Color.WithAlpha(_fadeInCurve.Evaluate(Time.Now - _iconChangedAt));
        var pickup = player.Weaponry.PickupController;
        var (isMarked, isNear) = (pickup.HasMarkedDrop, pickup.HasNearbyDrop);
        if (!IsEnabled && (isMarked || isNear))
        {
            SetAvailable(true);
            Play(_activate, isMarked ? FadeType.Marked : FadeType.Near);
        }
        else if (IsEnabled && !_isHiding && !isMarked && !isNear)
        {
            (_isHiding, _hideAt) = (true, Time.Now + HideDuration);
            Play(_deactivate, FadeType.Near);
        }
        // A marked drop wins over a near one. If there are no parameters, the last picture stays.
        var offered = isMarked ? pickup.MarkedDrop!.WeaponParameters : pickup.NearbyDropParameters;
        if (offered != null)
            SetIcon(offered.Sprites.Icon);
    }

    private void SetAvailable(bool isAvailable)
    {
        _isHiding = false;
        SetEnabled(isAvailable);
        SceneObject.SetActive(isAvailable);
    }

    private void Play(int trigger, FadeType fadeType)
    {
        _animator.SetTrigger(trigger);
        _animator.SetInt(_fadeType, (int)fadeType);
    }

    private void SetIcon(Sprite? icon)
    {
        // The same picture must keep its time, or the opacity would restart on every update.
        if (_iconImage.Sprite == icon)
            return;
        _iconChangedAt = Time.Now;
        _iconImage.Sprite = icon;
    }
}
