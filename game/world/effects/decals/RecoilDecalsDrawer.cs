namespace Korvanth.Vashmere.Effects;

/// <summary>Where shots of a training have gone.</summary>
public sealed class RecoilDecalsDrawer : DecalsDrawer<RecoilDecalsDrawer>;
