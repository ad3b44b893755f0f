/*
 * Subscribes to the button of its own object on creation and, at each click, plays the
 * SoundManager sound that _type selects.
 */
namespace Korvanth.Vashmere.UI;

public enum ClickSoundType
{
    Click,
    Close,
    ClickTab,
    ClickSideTab,
}

/// <summary>Plays a sound when the button of the same object is clicked.</summary>
public sealed class ButtonClickPlay : Component
{
    [Field]
    private ClickSoundType _type;

    protected override void OnCreated()
    {
        // An object without a Button is accepted: nothing is subscribed, and the component stays
        // silent.
        if (GetComponent<Button>() is { } button)
            button.Clicked += OnClick;
    }

    private void OnClick()
    {
        var sounds = SoundManager.Instance;
        switch (_type)
        {
            case ClickSoundType.Click:
                sounds.PlayClick();
                break;
            case ClickSoundType.Close:
                sounds.PlayClose();
                break;
            case ClickSoundType.ClickTab:
                sounds.PlayTabClick();
                break;
            case ClickSoundType.ClickSideTab:
                sounds.PlaySideTabClick();
                break;
        }
    }
}
