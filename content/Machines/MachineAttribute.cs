namespace Kr.Content.Machines;

/// <summary>
/// Makes a machine known to the game: <c>[assembly: Machine&lt;OstrinE49&gt;]</c> stands in the file of each. The game would need ten times
/// as long to look through all classes for them.
/// </summary>
[AttributeUsage(AttributeTargets.Assembly, AllowMultiple = true)]
public abstract class MachineAttribute : Attribute
{
    public abstract MachineDefinition Create();
}

/// <inheritdoc/>
public sealed class MachineAttribute<T> : MachineAttribute where T : MachineDefinition, new()
{
    public override MachineDefinition Create() => new T();
}
