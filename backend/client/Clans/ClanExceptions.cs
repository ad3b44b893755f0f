/*
 * Exceptions for clan operations, of which only ZenkClansException takes a message from the code
 * that throws it.
 */
namespace Korvanth.Zenk.Clans.Exceptions;

public sealed class ZenkClansException(string message) : ZenkException(message);

public sealed class IsNotInClanException : Exception;
