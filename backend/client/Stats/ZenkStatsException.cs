/*
 * Reports a missing statistic, one of another type, or a clan member without statistics.
 */
namespace Korvanth.Zenk.Stats.Exceptions;

public sealed class ZenkStatsException(string message) : ZenkException(message);
