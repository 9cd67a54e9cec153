namespace Kr;

// Menus of the world by gamepad, and the sight of all that can be chosen nearby.
public partial class KrInputManager
{
    /// <summary>What the view looks at while the player chooses among the things nearby.</summary>
    public Vector3 HighlightTargetPos { get; private set; }
}
