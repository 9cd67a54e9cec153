namespace Kr.Engine;

/// <summary>A question to a web server.</summary>
public sealed record WebQuery(string Address)
{
    public HttpMethod Method { get; init; } = HttpMethod.Get;

    /// <summary>Seconds for the whole answer; where it goes to a file, seconds without any news of it.</summary>
    public float Timeout { get; init; } = 30;

    public HttpContent? Body { get; init; }

    /// <summary>First and last byte wanted.</summary>
    public (long First, long Last)? Range { get; init; }

    /// <summary>Appends the answer to this file as it comes in, so that a broken transfer can be continued.</summary>
    public string File { get; init; } = "";

    /// <summary>A longer answer is broken off: some servers never end theirs.</summary>
    public long MostBytes { get; init; } = long.MaxValue;

    /// <summary>Besides being valid, the server's certificate must have this SHA-1 thumbprint.</summary>
    public string Thumbprint { get; init; } = "";
}
