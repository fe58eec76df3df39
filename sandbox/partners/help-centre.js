// The help centre, drawn into the page that loads it: all topics with their articles, or one article.
const { api, orgId, selector } = window.gladlyHCConfig;
const topics = {
  'Before You Fly': { 'baggage-rules': 'Bags and Fees', 'pets-in-cabin': 'Traveling with Pets', 'child-gear': 'Strollers and Car Seats' },
  'Special Assistance': {
    'airport-assistance': 'Assistance at the Airport',
    'service-animals': 'Service Animals',
    'portable-oxygen': 'Oxygen',
  },
};

const style = `
.gladlyHC { padding: 16px; border-radius: 16px; background: #fff; box-shadow: 0 1px 2px rgb(0 40 89 / 6%), 0 8px 24px -8px rgb(0 40 89 / 14%) }
.gladlyHC h2 { font-size: 18px; line-height: 24px; margin: 0 0 4px } .gladlyHC section + section { margin-top: 20px }
.gladlyHC button { display: block; width: 100%; min-height: 48px; border-top: 1px solid #e5e7eb; text-align: start; color: #1f74df }
.gladlyHC .gladlyHC-answerDetail-backLink { width: auto; border: 0 } .gladlyHC p, .gladlyHC ul { margin: 8px 0 } .gladlyHC ul { padding-left: 20px; list-style: disc }`;

function draw(...parts) {
  const frame = element('div', '', 'gladlyHC');
  frame.append(element('style', style), ...parts);
  document.querySelector(selector)?.replaceChildren(frame);
}

function element(name, text, className = '', press) {
  const made = Object.assign(document.createElement(name), { textContent: text, className });
  if (press) made.addEventListener('click', press);
  return made;
}

function showTopics() {
  const search = element('div', '', 'gladlyHC-searchContainer');
  search.append(Object.assign(document.createElement('input'), { placeholder: 'Search the help center' }));
  const sections = Object.entries(topics).map(([topic, articles]) => {
    const section = element('section', '');
    const links = Object.entries(articles).map(([id, title]) =>
      element('button', title, 'gladlyHC-answerLink', () => showArticle(id, title)),
    );
    section.append(element('h2', topic), ...links);
    return section;
  });
  draw(search, element('h1', 'Frequently Asked Questions', 'gladlyHC-faqHeading'), ...sections);
}

async function showArticle(id, title) {
  const answer = await fetch(`${api}/api/v1/orgs/${orgId}/answers/${id}`);
  const body = element('div', '');
  body.innerHTML = (await answer.json()).bodyHtml;
  draw(element('button', '‹ All Topics', 'gladlyHC-answerDetail-backLink', showTopics), element('h2', title), body);
}

if (!window.gladlyHCLoaded) {
  window.gladlyHCLoaded = true;
  showTopics();
}
