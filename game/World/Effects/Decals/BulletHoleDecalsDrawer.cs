namespace Korvanth.Vashmere.Effects;

/// <summary>Draws bullet holes and knife cuts.</summary>
public sealed class BulletHoleDecalsDrawer : DecalsDrawer<BulletHoleDecalsDrawer>;
