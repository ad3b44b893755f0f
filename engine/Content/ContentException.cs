namespace Korvanth.Engine;

/// <summary>A text of the content is wrong. Each line of the message names a file, a line, a class and a field.</summary>
public sealed class ContentException(string message) : Exception(message);
