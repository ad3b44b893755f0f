namespace Korvanth.Engine.Drawing;

/// <summary>Provides the content of canvases for <see cref="FrameDrawer"/>.</summary>
internal interface ICanvasSource
{
    /// <summary>The order of the highest canvas that hides everything below it. Null if none does.</summary>
    int? Hiding { get; }

    /// <summary>A loading screen is there.</summary>
    bool IsLoading { get; }

    /// <summary>Screen canvases with an order above one number and up to another, the lowest first. Units are virtual pixels from the lower left corner.</summary>
    void Fill(QuadBatch batch, int above, int upTo);

    /// <summary>Adds the canvases in the scene, each with its <see cref="QuadBatch.Place"/>.</summary>
    void FillWorld(QuadBatch batch, Camera camera);
}
