namespace Korvanth.Engine;

/// <param name="Rotation">Degrees about the three axes; of particles that face the camera only z counts.</param>
/// <param name="Size">In metres; 0 draws nothing.</param>
public record struct Particle(Vector3 Position, Vector3 Rotation, float Size, Color Color);
