/*
 * Reports a lobby call made in the wrong state: without a party, or while already in one.
 */
namespace Korvanth.Zenk.Matchmaking;

public sealed class OutOfLobbyException() : ZenkException("Unsupported operation. Create/join lobby first!");

public sealed class AlreadyInLobbyException() : ZenkException("Unsupported operation. Leave lobby first!");
