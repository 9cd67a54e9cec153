namespace Kr.FileSystem;

/// <summary>Stored data that cannot be what it claims to be.</summary>
public sealed class SerializerException(string message = "") : Exception(message);
