namespace Kr.JSON;

/// <summary>A text is not what the reader expected at some place.</summary>
public sealed class JSONParseException(string expectedValue, string actualValue)
    : Exception($"Expected {expectedValue} but actual value was {actualValue}");
