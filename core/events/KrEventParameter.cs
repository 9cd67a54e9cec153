namespace Kr.Events;

/// <summary>Place of an argument's field in the event's list of parameters.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class KrEventParameter(int index) : Attribute
{
    public readonly int index = index;
}
