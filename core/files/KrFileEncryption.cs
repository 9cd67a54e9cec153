using System.Security.Cryptography;
using System.Text;

namespace Kr.FileSystem;

/// <summary>Enciphers the payloads of chunks whose flags ask for it: AES, whatever the flag is called.</summary>
public static class KrFileEncryption
{
    private const DataInfo Enciphered = DataInfo.Encrypted | DataInfo.DES;

    /// <summary>The program sets it before it touches an enciphered file; there is no built-in one.</summary>
    public static string ENCRYPTION_KEY { get; set; } = "";

    /// <summary>The random start vector is stored beside the payload: without it nothing could be read back.</summary>
    public static byte[] Encrypt(byte[] plain, DataInfo encryptionInfo, out byte[] vector)
    {
        vector = [];
        if (!encryptionInfo.HasFlag(Enciphered)) return plain;
        using Aes aes = CreateCipher();
        vector = aes.IV;
        return aes.EncryptCbc(plain, vector);
    }

    public static byte[] Decrypt(byte[] stored, DataInfo encryptionInfo, byte[] vector)
    {
        if (!encryptionInfo.HasFlag(Enciphered)) return stored;
        using Aes aes = CreateCipher();
        return aes.DecryptCbc(stored, vector);
    }

    private static Aes CreateCipher()
    {
        if (ENCRYPTION_KEY.Length == 0) throw new CryptographicException("No key is set for enciphered files.");
        Aes aes = Aes.Create();
        aes.Key = MD5.HashData(Encoding.UTF8.GetBytes(ENCRYPTION_KEY));
        return aes;
    }
}
