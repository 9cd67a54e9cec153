namespace Kr.Engine;

public partial class Text
{
    /// <summary>The size in use after automatic sizing.</summary>
    public float FittedSize => throw new NotImplementedException();

    public int LineCount => throw new NotImplementedException();

    /// <summary>Even the smallest size allowed does not fit.</summary>
    public bool IsCutOff => throw new NotImplementedException();

    /// <summary>Width without any line break but those in the text.</summary>
    public float PreferredWidth => throw new NotImplementedException();

    /// <summary>Height at the present width.</summary>
    public float PreferredHeight => throw new NotImplementedException();

    public float HeightAt(float width) => throw new NotImplementedException();

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        MarkChanged();
        if (Object is not null) LayoutPass.Mark(Rect);
    }

    protected internal override void OnPaint(Pen pen) => throw new NotImplementedException();
}
