/*
 * Pairs a file's name with its content and converts the backend's storage messages into such
 * pairs, copying the bytes out of the message.
 */
using Korvanth.Zenk.Common;

namespace Korvanth.Zenk.Storage;

/// <summary>
/// Equality compares the array by reference, so equal contents in two arrays make unequal records.
/// </summary>
public sealed record ZenkStorageFile(string Filename, byte[] File);

public sealed class ZenkStorageFileMapper : MessageMapper<Protobuf.Storage, ZenkStorageFile>
{
    public static readonly ZenkStorageFileMapper Instance = new();

    public override ZenkStorageFile ToOriginal(Protobuf.Storage proto) => new(proto.Filename, proto.File.ToByteArray());
}
