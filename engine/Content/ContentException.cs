namespace Korvanth.Engine;

/// <summary>The content contains an error. Each line of the message names a file, a line, a class and a field.</summary>
public sealed class ContentException(string message) : Exception(message);
