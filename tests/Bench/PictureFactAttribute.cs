using Korvanth.Engine.Drawing;

namespace Korvanth.Tests;

/// <summary>A test that looks at pictures. Where there is no screen, not even a virtual one, it is reported as skipped.</summary>
public sealed class PictureFactAttribute : FactAttribute
{
    public PictureFactAttribute()
    {
        if (!GraphicsDevice.HasScreen)
            Skip = "There is no screen: run it with xvfb-run.";
    }
}
