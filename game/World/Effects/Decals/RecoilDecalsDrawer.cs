namespace Korvanth.Vashmere.Effects;

/// <summary>Draws the hits on the recoil training wall.</summary>
public sealed class RecoilDecalsDrawer : DecalsDrawer<RecoilDecalsDrawer>;
