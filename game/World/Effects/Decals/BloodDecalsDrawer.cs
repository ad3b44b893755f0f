namespace Korvanth.Vashmere.Effects;

/// <summary>Draws the marks that a seasonal mode leaves on the ground.</summary>
public sealed class BloodDecalsDrawer : DecalsDrawer<BloodDecalsDrawer>;
