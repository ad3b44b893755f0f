/*
 * Lets the player hear volume changes before they are applied. Each slider change is read into
 * _preview and handed to the manager, while _stored keeps the values to return to. Applying copies
 * the sliders into _stored and saves it, so the Reset in OnClose then keeps the new volumes
 * instead of undoing them.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>The settings for all volumes. A change is audible at once, but is undone if the player does not apply it.</summary>
public sealed class AudioSettingsController : SettingsTabController<AudioSettingsController>
{
    [Field]
    private FloatSlider _volumeField = null!;

    [Field]
    private FloatSlider _menuMusicVolumeField = null!;

    [Field]
    private FloatSlider _gameMusicVolumeField = null!;

    private AudioSettings _stored = null!;
    /// <summary>
    /// A separate object, so that trying out volumes doesn't overwrite _stored.
    /// </summary>
    private AudioSettings _preview = null!;

    private FloatSlider[] Sliders => [_volumeField, _menuMusicVolumeField, _gameMusicVolumeField];

    protected override void OnOpen()
    {
        base.OnOpen();
        (_stored, _preview) = (AudioSettingsManager.Instance.Settings, new AudioSettings());
        foreach (var slider in Sliders)
            slider.SetRange(0, 1);
        Show(_stored);
        // Attached after Show, so that filling in the stored values isn't taken for a change by
        // the player.
        foreach (var slider in Sliders)
            slider.ValueChanged = Preview;
    }

    protected override void OnClose()
    {
        foreach (var slider in Sliders)
            slider.ValueChanged = null;
        // The manager no longer exists after the player has signed out.
        if (AudioSettingsManager.HasInstance)
            AudioSettingsManager.Instance.Reset(_stored);
    }

    /// <summary>
    /// Moves the sliders to the defaults; saving is left to ApplyInternal.
    /// </summary>
    public override void Reset() => Show(AudioSettingsManager.CreateDefault());

    private void Show(AudioSettings settings)
    {
        _volumeField.SetValue(settings.MasterVolume);
        _menuMusicVolumeField.SetValue(settings.MenuMusicVolume2);
        _gameMusicVolumeField.SetValue(settings.GameMusicVolume);
    }

    private void Preview(float _)
    {
        Read(_preview);
        AudioSettingsManager.Instance.Reset(_preview);
        MarkChanged();
    }

    private void Read(AudioSettings into) =>
        (into.MasterVolume, into.MenuMusicVolume2, into.GameMusicVolume) = (
            _volumeField.Value,
            _menuMusicVolumeField.Value,
            _gameMusicVolumeField.Value
        );

    protected override IEnumerator ApplyInternal()
    {
        Read(_stored);
        yield return AudioSettingsManager.Instance.Save(_stored);
    }
}
