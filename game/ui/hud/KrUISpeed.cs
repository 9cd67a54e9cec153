namespace Kr.UI;

/// <summary>The machine's speed and, for a moment after each shift, its gear.</summary>
public partial class KrUISpeed : KrBehaviour
{
    /// <summary>Shows a letter for a second.</summary>
    public virtual void SetGear(string gear) { }
}
