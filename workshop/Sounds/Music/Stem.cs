namespace Korvanth.Workshop.Sounds;

public sealed class Stem
{
    public string Name = "";

    /// <summary>The parameter that controls the volume.</summary>
    public string By = SoundParameters.Controller;

    /// <summary>The volume by the value of the parameter.</summary>
    public Curve Gain = Curve.One;
}
