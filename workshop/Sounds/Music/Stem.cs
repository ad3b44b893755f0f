using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

public sealed class Stem
{
    public string Name = "";
    public string By = "controller";
    public Curve Gain = Curve.One;
}
