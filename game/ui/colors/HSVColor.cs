namespace Quillon.Utils;

/// <summary>A colour as people choose one: hue in degrees, the rest 0 to 1.</summary>
public readonly record struct HSVColor(float H, float S, float V, float A);
