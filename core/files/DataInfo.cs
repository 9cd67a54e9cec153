namespace Kr.FileSystem;

/// <summary>The form in which a chunk is stored: compressed, enciphered or plain. No file of the game sets any flag.</summary>
[Flags]
public enum DataInfo : byte
{
    None = 0,
    Compressed = 1,
    Encrypted = 2,
    Deflate = 4,
    GZip = 8,
    AES = 16,
    DES = 32,
    NOTUSED2 = 64,
    NOTUSED3 = 96,
}
