using MimeKit;

namespace Kr;

/// <summary>Knows the media types of files, as web servers want to be told.</summary>
public static class KrWebCommon
{
    /// <summary>What our servers expect where usage differs.</summary>
    private static readonly Dictionary<string, string> own = new(StringComparer.OrdinalIgnoreCase)
    {
        [".csv"] = "text/csv",
        [".json"] = "application/json",
        [".xml"] = "text/xml",
        [".zip"] = "application/x-zip-compressed",
    };

    /// <param name="extension">With or without its dot, in any letters.</param>
    public static string GetMimeType(string extension)
    {
        ArgumentException.ThrowIfNullOrEmpty(extension);
        string dotted = extension[0] == '.' ? extension : "." + extension;
        return own.GetValueOrDefault(dotted) ?? MimeTypes.GetMimeType("file" + dotted.ToLowerInvariant());
    }
}
