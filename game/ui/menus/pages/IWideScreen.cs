namespace Kr.UI;

/// <summary>A page that needs the whole width of the company's menu.</summary>
public interface IWideScreen;
