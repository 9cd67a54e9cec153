namespace Kr;

/// <summary>
/// Public interface that the delivered game doesn't use itself: for tools, ports and other content than the delivered one. It works, and
/// may be passed by when reading. A field with this mark is never set, so it keeps its first value, and the branches that ask for another
/// one are interface, too. On a class the mark stands for all that is in it. The build tells when something is used after all.
/// </summary>
[AttributeUsage(AttributeTargets.All, Inherited = false)]
public sealed class UnusedAttribute : Attribute;
