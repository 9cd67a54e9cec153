namespace Kr;

/// <summary>
/// Public interface that the delivered game doesn't use itself: for tools, ports and content to come. A field with this mark is never set,
/// so it always has its first value. Who reads the code to learn how the game works can pass all of it by. The build tells when it is used
/// after all.
/// </summary>
[AttributeUsage(AttributeTargets.All, Inherited = false)]
public sealed class UnusedAttribute : Attribute;
