namespace Korvanth.Engine.Drawing;

/// <summary>Provides the content of canvases for <see cref="FrameDrawer"/>.</summary>
internal interface ICanvasSource
{
    /// <summary>
    /// Adds the canvases within a range of orders, the lowest first. Units are virtual pixels from the lower left corner.
    /// </summary>
    void Fill(QuadBatch batch, int above, int upTo);

    /// <summary>Adds the canvases in the scene, each with its <see cref="QuadBatch.Place"/>.</summary>
    void FillWorld(QuadBatch batch, Camera camera);
}
