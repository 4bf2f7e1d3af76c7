namespace Brindlecove;

/// <summary>Gives players gems for what they do elsewhere. Its offers are shown in places that have names.</summary>
public interface IOfferwall
{
    void Start(Action connected, Action contentReady, Action contentShown) { }
    void SetUserId(string id) { }
    void RequestContent(string placement) { }
    bool IsContentReady(string placement) => false;
    void ShowContent(string placement) { }
}
