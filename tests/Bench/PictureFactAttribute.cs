using Korvanth.Engine.Drawing;

namespace Korvanth.Tests;

/// <summary>A test that needs to draw. It is skipped on machines without a screen, real or virtual.</summary>
public sealed class PictureFactAttribute : FactAttribute
{
    public PictureFactAttribute()
    {
        if (LinuxScreen.Problem != null)
            Skip = "There is no screen: run it with xvfb-run.";
    }
}
