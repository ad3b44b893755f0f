namespace Korvanth.Vashmere.Effects;

/// <summary>Marks of shots on the recoil wall.</summary>
public sealed class RecoilDecalsDrawer : DecalsDrawer<RecoilDecalsDrawer>;
