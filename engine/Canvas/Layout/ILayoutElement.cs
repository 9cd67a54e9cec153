namespace Kr.Engine;

/// <summary>
/// Tells layout groups how large its object wants to be. A value below 0 leaves the say to the object's other components.
/// </summary>
public interface ILayoutElement
{
    float MinWidth => 0;

    float PreferredWidth { get; }

    /// <summary>Its share of the room that is left over.</summary>
    float FlexibleWidth => 0;

    float MinHeight => 0;

    float PreferredHeight { get; }

    float FlexibleHeight => 0;

    /// <summary>Of several components that have a value the highest priority decides.</summary>
    int LayoutPriority => 0;
}
