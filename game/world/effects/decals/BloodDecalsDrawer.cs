namespace Korvanth.Vashmere.Effects;

/// <summary>What a seasonal mode leaves on the ground.</summary>
public sealed class BloodDecalsDrawer : DecalsDrawer<BloodDecalsDrawer>;
