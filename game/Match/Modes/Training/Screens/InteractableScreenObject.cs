using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Training;

/// <summary>An element of a panel in the level. The player uses it by shooting at it.</summary>
public abstract class InteractableScreenObject : SurfaceMarkTrigger
{
    /// <summary>The time after each shot in which another one is ignored, in seconds. So a burst counts as one click.</summary>
    public float uninteractableTime = 0.2f;

    [Field]
    private string _clickSound = "";

    private float _lastShotTime = float.MinValue;

    /// <summary>Makes the element react to shots.</summary>
    public virtual void BindHitTrigger() => OnHit = (_, _, _) => Click();

    public void Click()
    {
        var canClick = CanClick;
        _lastShotTime = Time.UnscaledNow;
        if (!canClick)
            return;
        OnClick();
        PlayClickSound();
    }

    protected virtual bool CanClick => _lastShotTime + uninteractableTime < Time.UnscaledNow;

    protected abstract void OnClick();

    protected void PlayClickSound()
    {
        if (_clickSound.Length > 0)
            SoundManager.Instance.PlayOneShotAt(_clickSound, Transform.Position);
    }

    /// <summary>Fits the collider to the visible rectangle. Call this again when its size has changed.</summary>
    public void FitCollider()
    {
        var (collider, area) = (this.GetRequireComponent<BoxCollider>(), ((CanvasRect)Transform).Rect);
        collider.Size = new(area.Width, area.Height, collider.Size.Z);
        collider.Center = new(area.Center, 0);
    }
}

public abstract class InteractableScreenButtonBase : InteractableScreenObject
{
    private const float PressedScale = 0.96f;
    private const float PressSeconds = 0.1f;

    [Field]
    private Label _textView = null!;

    [Field]
    private Graphic _image = null!;

    private Routine? _press;

    protected Label TextView => _textView;
    protected Graphic Image => _image;

    protected override void OnClick()
    {
        StopRoutine(_press);
        _press = StartRoutine(Press());
    }

    private IEnumerator Press()
    {
        Transform.LocalScale = new(PressedScale, PressedScale, 1);
        yield return new WaitSeconds(PressSeconds);
        Transform.LocalScale = Vector3.One;
    }
}
