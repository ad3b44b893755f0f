/*
 * Signals a request of the wrong kind, an unknown one or a duplicate.
 */
namespace Korvanth.Zenk.Marketplace.Exceptions;

public sealed class MarketplaceException(string message) : Exception(message);
