using System.Text;

namespace Kr.Engine;

/// <summary>What a web server answered, or why it did not.</summary>
public sealed record WebAnswer
{
    /// <summary>Empty when all went well.</summary>
    public string Error { get; init; } = "";

    public bool IsGood => Error.Length == 0;

    /// <summary>HTTP status, or 0 when no answer came.</summary>
    public int Status { get; init; }

    public byte[] Bytes { get; init; } = [];

    public string Text => Encoding.UTF8.GetString(Bytes);

    /// <summary>Where the answer came from in the end, after redirects.</summary>
    public string Address { get; init; } = "";

    public DateTime? LastModified { get; init; }

    /// <summary>Length of the whole thing as announced by the server, or -1.</summary>
    public long Length { get; init; } = -1;
}
