namespace Kr.Engine;

public enum SlideDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom }

/// <summary>A value between two limits, dragged or stepped through.</summary>
public class Slider : Selectable, IPotentialDragHook, IDragHook
{
    public float Min { get; set; }

    public float Max { get; set; } = 1;

    public bool WholeNumbers { get; set; }

    /// <summary>Kept between the limits. Setting another value tells the listeners.</summary>
    public float Value { get; set; }

    public float NormalizedValue { get; set; }

    public SlideDirection Direction { get; set; }

    /// <summary>Grows with the value.</summary>
    public UiRect? Fill { get; set; }

    /// <summary>Moves with the value.</summary>
    public UiRect? Handle { get; set; }

    public Signal<float> Changed { get; set; } = new();

    public void SetQuietly(float value) => throw new NotImplementedException();

    public virtual void OnPotentialDrag(PointerEvent e) => throw new NotImplementedException();

    public virtual void OnDrag(PointerEvent e) => throw new NotImplementedException();
}
