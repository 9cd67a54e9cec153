namespace Kr.Engine;

/// <summary>
/// On a property or method that never gives a destroyed object: what it gives is alive or null. Its value may be tested like any other,
/// with <c>?.</c>, <c>??</c> and <c>is { } thing</c>. <see cref="SceneInterfaces.OrNull"/> helps it to keep its word.
/// </summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Method)]
public sealed class AliveOrNullAttribute : Attribute;
