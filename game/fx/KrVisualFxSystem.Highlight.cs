namespace Kr.VisualFx;

// The world in grey, with all that has a menu in colour.
public partial class KrVisualFxSystem
{
    /// <summary>While set, the highlight does not end by itself.</summary>
    public static bool KeepHighlightActive { set { if (Instance) Instance.keepHighlightActive = value; } }

    protected bool keepHighlightActive;

    public bool IsMeshHighlightActive { get; private set; }

    public bool IsTerrainHighlightActive { get; private set; }

    public bool IsHighlightActive => IsMeshHighlightActive || IsTerrainHighlightActive;

    public void ActivateMeshHighlighting() { }

    /// <summary>Shows the ground on which the player has a job to do.</summary>
    public void ActivateTerrainHighlighting() { }

    /// <summary>Lets the highlight end now.</summary>
    public void ResetKeepHighlightActive() => keepHighlightActive = false;

    public void IncreaseSelectedItem() { }

    public void DecreaseSelectedItem() { }

    /// <summary>Forgets what has left the world and marks the chosen thing.</summary>
    public void UpdateSelectedContextItems() { }

    public Vector3 GetCurrentSelectedItemPosition() => default;

    public string GetCurrentSelectedItemMenuName() => "";

    public void OpenContextMenuForSelectedItem() { }
}
