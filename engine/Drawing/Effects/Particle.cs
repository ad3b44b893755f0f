namespace Korvanth.Engine;

/// <param name="Rotation">Degrees around the three axes. Particles that face the camera only use z.</param>
/// <param name="Size">In metres. 0 is invisible.</param>
public record struct Particle(Vector3 Position, Vector3 Rotation, float Size, Color Color);
