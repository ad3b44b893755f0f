namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Bots that defend a site do not wait here: too many enemies come from behind, or none could escape them.</summary>
public sealed class Unguarded : Zone;
