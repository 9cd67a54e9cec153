namespace Kr;

public static partial class KrAnalytics
{
    /// <summary>How a mission or one of its steps ended.</summary>
    public enum CompletionStatus { Fail = 0, Complete = 1, Skip = 2, SkipComplete = 3 }
}
