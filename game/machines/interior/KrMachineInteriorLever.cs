namespace Kr.MachineSystem;

/// <summary>A lever that leans forwards and backwards.</summary>
public sealed class KrMachineInteriorLever : KrMachineInteriorComponent
{
    /// <summary>The player's axis that pushes it.</summary>
    public string input = "";

    /// <summary>Degrees at the negative and at the positive end of the axis.</summary>
    public float minDegree = -20, maxDegree = 20;

    protected override Quaternion Turned
    {
        get
        {
            float value = Axis(input);
            return Turn.Euler(value < 0 ? -minDegree * value : maxDegree * value, 0, 0);
        }
    }
}
