namespace Korvanth.Engine.Drawing;

/// <summary>Fills the batches with what the canvases show; <see cref="FrameDrawer"/> asks for it when their turn has come.</summary>
internal interface ICanvasSource
{
    /// <summary>The order of the highest canvas that hides everything below it. Null if none does.</summary>
    int? Hiding { get; }

    /// <summary>Screen canvases with an order above one number and up to another, the lowest first. Units are virtual pixels from the lower left corner.</summary>
    void Fill(QuadBatch batch, int above, int upTo);

    /// <summary>Canvases that stand in the world, each with its <see cref="QuadBatch.Place"/>.</summary>
    void FillWorld(QuadBatch batch, Camera camera);
}
