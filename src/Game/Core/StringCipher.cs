using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace Vellumbra.Core;

/// <summary>
/// Enciphers texts as Base64 (AES-256). It keeps saved games from being edited by accident, no more: the password lies
/// beside them.
/// </summary>
public static class StringCipher
{
    private const int KeySize = 32;
    private const int BlockSize = 16;

    /// <summary>Deriving a key is slow on purpose, and each save uses the same one.</summary>
    private static readonly ConcurrentDictionary<(string Password, string Salt), byte[]> Derived = new();

    public static string Password => Installation.Current.FilePassword;

    public static byte[] Salt => Installation.Current.FileSalt;

    public static string Encrypt(string text) => Encrypt(text, Password);

    public static string Encrypt(string text, string password)
    {
        var (key, iv) = KeyFrom(password);
        return Convert.ToBase64String(EncryptBytes(Encoding.Unicode.GetBytes(text), key, iv)!);
    }

    /// <exception cref="FormatException">The text was never enciphered.</exception>
    /// <exception cref="CryptographicException">It was enciphered with another password, or is damaged.</exception>
    public static string Decrypt(string text)
    {
        var bytes = Convert.FromBase64String(text);
        var (key, iv) = KeyFrom(Password);
        return Encoding.Unicode.GetString(DecryptBytes(bytes, key, iv) ?? throw new CryptographicException("The text was enciphered with another password, or is damaged."));
    }

    /// <summary>The enciphered bytes, or null when key or IV are of no use.</summary>
    public static byte[]? EncryptBytes(byte[] bytes, byte[] key, byte[] iv) => Try(key, aes => aes.EncryptCbc(bytes, iv));

    /// <summary>The plain bytes, or null when they can't be had with this key.</summary>
    public static byte[]? DecryptBytes(byte[] bytes, byte[] key, byte[] iv) => Try(key, aes => aes.DecryptCbc(bytes, iv));

    private static byte[]? Try(byte[] key, Func<Aes, byte[]> run)
    {
        try
        {
            using var aes = Aes.Create();
            aes.Key = key;
            return run(aes);
        }
        catch (Exception e) when (e is CryptographicException or ArgumentException)
        {
            return null;
        }
    }

    private static (byte[] Key, byte[] Iv) KeyFrom(string password)
    {
        var salt = Salt;
        var bytes = Derived.GetOrAdd((password, Convert.ToBase64String(salt)), _ =>
            Rfc2898DeriveBytes.Pbkdf2(password, salt, 1000, HashAlgorithmName.SHA1, KeySize + BlockSize));
        return (bytes[..KeySize], bytes[KeySize..]);
    }
}
