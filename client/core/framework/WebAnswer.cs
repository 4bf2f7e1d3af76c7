using System.Text;

namespace Talcor;

/// <summary>What a web request brought: the status and the content, or the error when there was no answer at all.</summary>
public sealed record WebAnswer(int Status, byte[] Content, string? Error = null)
{
    public bool IsSuccess => Status is >= 200 and < 300;
    public string Text => Encoding.UTF8.GetString(Content);
}
