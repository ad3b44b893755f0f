namespace Quillon.Utils;

/// <summary>A colour as hue, saturation, value and alpha. The hue is in degrees, the others are from 0 to 1.</summary>
public readonly record struct HSVColor(float H, float S, float V, float A);
