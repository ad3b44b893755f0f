using Korvanth.Vashmere.UI;
using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Start;

/// <summary>What Escape brings during a walk: another level, what suits the machine and the hand, and the way out.</summary>
public sealed class PauseMenu : View
{
    [Field]
    private LevelSelect _level = null!;

    [Field]
    private QualitySelect _quality = null!;

    [Field]
    private IntSlider _view = null!;

    [Field]
    private FloatSlider _mouse = null!;

    [Field]
    private FloatSlider _volume = null!;

    [Field]
    private Button _back = null!;

    [Field]
    private Button _quit = null!;

    private Walker _walker = null!;

    public static PauseMenu For(Walker walker)
    {
        var menu = Clone(Assets.Load<PauseMenu>("Start/Pause")!);
        menu._walker = walker;
        menu.Fill();
        menu.Hide();
        return menu;
    }

    private void Fill()
    {
        var here = Scenes.Active.Name;
        _level.SetOptions([.. Assets.LoadAll<Level>("Levels").Select(l => l.Name).Where(n => n != "Example")]);
        _level.SetValue(here);
        _quality.SetOptions(Enum.GetValues<QualityLevel>());
        _quality.SetValue(Quality.Level);
        _quality.ValueChanged = level => Quality.Level = level;
        var eye = Camera.Main!;
        _view.SetValue((int)eye.FieldOfView);
        _view.ValueChanged = degrees => eye.FieldOfView = degrees;
        _mouse.SetValue(_walker.MouseSpeed);
        _mouse.ValueChanged = speed => _walker.MouseSpeed = speed;
        var sound = Audio.GetBus("bus:/");
        _volume.SetValue(sound.Volume);
        _volume.ValueChanged = volume => sound.Volume = volume;
        _back.Clicked += Close;
        _quit.Clicked += App.Current.Quit;

        void Close()
        {
            Hide();
            if (_level.Value != here)
                Stroll.Begin(_level.Value);
        }
    }

    protected override void OnVisibilityChanged(bool visible)
    {
        base.OnVisibilityChanged(visible);
        _walker.IsResting = visible;
    }
}

public sealed class LevelSelect : SelectField<string>
{
    protected override void RenderValue(Label text, Image? image, string value) => text.Text = value;
}

public sealed class QualitySelect : SelectField<QualityLevel>
{
    protected override void RenderValue(Label text, Image? image, QualityLevel value) => text.Text = value.ToString();
}
